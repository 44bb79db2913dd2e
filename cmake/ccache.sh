#!/bin/sh
# Before a precompiled header is built again the old one has to go: ccache would take it for what the new one is made
# from, and bring back a wrong one. Comments count too: the compiler knows by all of its text that a header is in there.
for argument; do
  case $argument in *.gch) rm -f "$argument" && export CCACHE_COMMENTS=1 ;; esac
done
exec ccache "$@"
