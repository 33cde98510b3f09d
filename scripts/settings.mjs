// What the operator sets, in one file for every command. What a command is started with goes before it.
import { existsSync } from 'node:fs'

const FILE = 'settings.env'

if (existsSync(FILE)) process.loadEnvFile(FILE)
