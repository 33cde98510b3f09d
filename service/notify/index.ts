export { correctTold } from './notifications'
export { forgetTold, type Notice, notify, notifyAfter, takeBackNotice } from './notify'
export { pagePath } from './page-path'
export { watchersOf } from './watching'
