import { tabStorage } from '../../core/device-storage'
import { keepTypedFields } from '../../core/kept-fields'

/** Names the build this page runs; empty for one that has no name. */
export const WEB_BUILD: string = import.meta.env.VITE_BUILD ?? ''

/** Loads the newest build of the page; what was typed comes back in it. */
export function reloadIntoNewBuild() {
  keepTypedFields()
  tabStorage.set('vkx.update.reload', JSON.stringify({ from: WEB_BUILD, at: Date.now() }))
  location.reload()
}
