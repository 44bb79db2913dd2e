// For developers, who change data while the client runs.
#pragma once

void ReloadTables();  // all data modules and global tables, if any of their files has changed
