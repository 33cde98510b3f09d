import { writeFileSync } from 'node:fs'
import { serialize } from 'node:v8'
import { learnSayings } from './assistant'
import { ModuleSet } from './kernel/module'
import { modules } from './modules'

/** The last step of a build: what the assistant learns takes seconds, and nobody's question waits for that. */
const [to = ''] = process.argv.slice(2)
writeFileSync(to, serialize(learnSayings(new ModuleSet(modules).skills)))
