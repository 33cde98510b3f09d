export { TakeBackDialog } from './take-back-dialog'
export { TakeBackRequests } from './take-back-requests'
