import type { ClientModule } from './client-module'

let registered: ClientModule[] = []

/** Once, before anything is drawn: what is open to all modules imports none of them. */
export function registerModules(modules: ClientModule[]) {
  registered = modules
}

export const allModules = () => registered
