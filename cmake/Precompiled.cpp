// Exists so that each precompiled header has a target that builds it.
