import { tabStorage } from '../../core/device-storage'
import { keepTypedFields } from '../../core/kept-fields'
import { onWebBuild } from '../../core/web-build'
import { anyLayerDirty } from '../../ui/history-layers'
import { hasUnsavedChanges } from '../../ui/leave-guard'

/** Names the build this page runs by its script; empty where no build made it. */
export const WEB_BUILD =
  /assets\/([\w-]+)\.js$/.exec(
    document.querySelector<HTMLScriptElement>('script[type="module"]')?.src ?? '',
  )?.[1] ?? ''

/** Loads the newest build of the page; what was typed comes back in it. */
export function reloadIntoNewBuild() {
  keepTypedFields()
  tabStorage.set('vkx.update.reload', JSON.stringify({ from: WEB_BUILD, at: Date.now() }))
  location.reload()
}

/** Moves a page that an older version drew on to the newest one, while nobody looks at it. */
export function followNewBuilds() {
  let isOld = false
  onWebBuild(newest => {
    isOld = Boolean(WEB_BUILD) && newest !== WEB_BUILD
  })
  document.addEventListener('visibilitychange', () => {
    if (isOld && document.hidden && !hasUnsavedChanges() && !anyLayerDirty()) reloadIntoNewBuild()
  })
}
