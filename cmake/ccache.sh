#!/bin/sh
# Before a precompiled header is built again the old one has to go: ccache would take it for what the new one is made
# from, and bring back a wrong one.
for argument; do
  case $argument in *.gch) rm -f "$argument" ;; esac
done
exec ccache "$@"
