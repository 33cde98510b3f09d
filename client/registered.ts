import { registerModules } from './core/registered-modules'
import { modules } from './modules'

registerModules(modules)
