// For files that change while the client runs: by an update, or by a developer.
#pragma once

void ReloadTables();  // all data modules and global tables, if any of their files has changed
