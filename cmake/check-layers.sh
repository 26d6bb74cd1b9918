#!/bin/sh
# Fails on an include that goes the wrong way: against layers.txt, from a page to the windows or the application, or
# in a circle of folders. A folder is one with a CMakeLists.txt, with all beneath it that has none.
set -e
cd "$(dirname "$0")/.."
edges=$({
    find src plugins companions -name CMakeLists.txt | sed 's/^/folder /; s/\/CMakeLists.txt$//'
    sed -n 's/^\([^#:]*\):/layer \1/p' cmake/layers.txt
    grep -rE --include='*.cpp' --include='*.h' --include='*.ui' '^#include ".*/|<header.*>.*/.*</header>' src plugins companions |
        sed -E 's/:#include "([^"]*)".*/ \1/; s/:.*<header[^>]*>([^<]*)<.*/ \1/; s/^/include /'
} | awk '
    function under(path, name) { return index(path "/", name "/") == 1 }
    function nearest(path, names) {
        while (!(path in names) && sub(/\/[^\/]*$/, "", path)) { }
        return path
    }
    function allowed(file, header,    layer, count, names, i) {
        if (under(header, "ui/SentrelApplication"))
            return under(file, "src/ui/SentrelApplication")
        if (under(header, "ui/MainWindow"))
            return under(file, "src/ui/SentrelApplication") || under(file, "src/ui/MainWindow")
        layer = nearest(file, layers)
        count = split("api platform/toolkit/Paths.h platform/toolkit/Text.h " layers[layer], names)
        for (i = 1; i <= count; ++i)
            if (under(header, names[i]))
                return 1
        return under(file, nearest("src/" header, folders)) && nearest("src/" header, folders) != "src"
    }
    $1 == "folder" { folders[$2] }
    $1 == "layer" { name = $2; $1 = $2 = ""; layers[name] = $0 }
    $1 == "include" {
        if (!allowed($2, $3)) {
            print $2 " may not include " $3 > "/dev/stderr"
            failed = 1
        }
        print nearest($2, folders), nearest("src/" $3, folders)
    }
    END { exit failed }')
echo "$edges" | tsort > /dev/null
