#!/bin/sh
# With these, ccache also serves files that use a precompiled header, and clones in other folders. It stays strict about the times
# of headers: one that is edited while a compiler reads it would else get into the cache under its new text.
export CCACHE_BASEDIR=$(dirname "$(dirname "$0")") CCACHE_NOHASHDIR=1
export CCACHE_SLOPPINESS=pch_defines,time_macros

# Before a precompiled header is built again the old one has to go: ccache would take it for what the new one is made
# from, and bring back a wrong one. Its headers must be the same to the letter, comments and line breaks too, since the
# compiler knows by all of their text that they are in there: so no comparing of what is left after preprocessing.
for argument; do
  case $argument in *.gch) rm -f "$argument" && export CCACHE_DEPEND=1 ;; esac
done
exec ccache "$@"
