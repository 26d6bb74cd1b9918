-- Databases without tables of their own: they exist so that data of an earlier release finds its place.

PRAGMA user_version = 1;
