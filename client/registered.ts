// first: the modules name their pages with them
import './texts'
import { registerModules } from './core/registered-modules'
import { modules } from './modules'

registerModules(modules)
