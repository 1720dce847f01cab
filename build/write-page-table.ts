// For the type check, which needs the routes' types and no build.
import process from 'node:process'

process.env.UNI_PLATFORM ??= 'h5' // the plugin reads it while it is imported
import('./page-table').then(({ writePageTable }) => writePageTable())
