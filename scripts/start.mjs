/*
 * Installs the packages and builds, then imports the built server into this process.
 */
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { build, installPackages, root } from './prepare.mjs'

installPackages()
build()
await import(pathToFileURL(join(root, 'dist', 'server', 'server.js')).href)
