#!/bin/sh
# With these, ccache also serves files that use a precompiled header, and clones in other folders.
export CCACHE_BASEDIR=$(dirname "$(dirname "$0")") CCACHE_NOHASHDIR=1 CCACHE_INODECACHE=1
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime

# Before a precompiled header is built again the old one has to go: ccache would take it for what the new one is made
# from, and bring back a wrong one. Comments count too: the compiler knows by all of its text that a header is in there.
for argument; do
  case $argument in *.gch) rm -f "$argument" && export CCACHE_COMMENTS=1 ;; esac
done
exec ccache "$@"
