export type { Notice } from './notice'
export { forgetTold, notify, notifyAfter, takeBackNotice } from './notify'
export { pagePath } from './page-path'
export { watchersOf } from './watching'
