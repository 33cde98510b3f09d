export { type Notice, notify, notifyAfter, takeBackNotice } from './notify'
export { watchersOf } from './watching'
