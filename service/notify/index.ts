export { forgetTold, type Notice, notify, notifyAfter, retell, takeBackNotice } from './notify'
export { pagePath } from './page-path'
export { watchersOf } from './watching'
