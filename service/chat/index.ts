export { needMessage } from './messages/read-messages'
