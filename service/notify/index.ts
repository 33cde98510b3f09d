export { forgetTold, type Notice, notify, notifyAfter, takeBackNotice } from './notify'
export { isOnLeave } from './on-leave'
export { pagePath } from './page-path'
export { watchersOf } from './watching'
