export { PackIcon } from './pack-icon'
export { usePacks } from './use-packs'
