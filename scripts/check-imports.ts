// Holds the direction of imports: client and service know model but not each other, and a module reaches
// another only through that one's index, so that its files can change without asking around. And every module is
// listed where its side puts them together: what isn't would compile, and answer nobody.
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join, normalize } from 'node:path'

const FOUNDATIONS = ['client/core', 'client/ui', 'service/kernel']

/** What a module brings, and the file that lists it. */
const REGISTERS = {
  'client/*/module.ts': 'client/modules.ts',
  'service/*/module.ts': 'service/modules.ts',
  'model/*/methods.ts': 'model/methods.ts',
  'model/*/events.ts': 'model/events.ts',
}

const wrongWays = ['model', 'client', 'service'].flatMap(side =>
  readdirSync(side, { recursive: true, encoding: 'utf8' })
    .filter(file => /\.tsx?$/.test(file))
    .flatMap(file => faultsOf(join(side, file))),
)
const faults = [...wrongWays, ...unregistered(), ...unanswered()]
for (const fault of faults) console.error(fault)
console.log(
  faults.length ? `${faults.length} faults` : 'Imports go the right way, and every module is registered',
)
process.exitCode = faults.length ? 1 : 0

function unregistered() {
  return Object.entries(REGISTERS).flatMap(([files, register]) => {
    const listed = importsOf(register)
    return filesLike(files)
      .filter(file => !listed.includes(file.replace('.ts', '')))
      .map(file => `${register} doesn't list ${file}`)
  })
}

function unanswered() {
  const isAnswered = (contract: string) => {
    const home = dirname(contract).replace('model', 'service')
    return existsSync(`${home}/module.ts`) || existsSync(`${home}/methods.ts`)
  }
  return filesLike('model/*/methods.ts')
    .filter(contract => !isAnswered(contract))
    .map(contract => `No module of the service answers ${contract}`)
}

function filesLike(pattern: string) {
  const [side, file] = pattern.split('/*/') as [string, string]
  return readdirSync(side)
    .map(folder => `${side}/${folder}/${file}`)
    .filter(existsSync)
}

function faultsOf(file: string) {
  return importsOf(file)
    .filter(target => !isAllowed(file, target))
    .map(target => `${file} may not import ${target}`)
}

function importsOf(file: string) {
  const found = readFileSync(file, 'utf8').matchAll(/(?:from|import)\s*\(?\s*'(\.[^']+)'/g)
  return [...found].map(([, path]) => normalize(join(dirname(file), path as string)))
}

function isAllowed(file: string, target: string) {
  const [side, targetSide] = [file.split('/')[0], target.split('/')[0]]
  if (targetSide === 'model') return true
  if (side !== targetSide) return false

  const [home, targetHome] = [moduleOf(file), moduleOf(target)]
  // what lies in no module puts them together
  if (!home) return true
  if (home === targetHome || !targetHome) return true
  if (FOUNDATIONS.includes(targetHome)) return true
  if (FOUNDATIONS.includes(home)) return false
  return target === targetHome
}

function moduleOf(path: string) {
  const [side, folder, ...rest] = path.split('/')
  const isFolder =
    rest.length > 0 || (!folder?.includes('.') && readdirSync(side as string).includes(folder as string))
  return isFolder ? `${side}/${folder}` : undefined
}
