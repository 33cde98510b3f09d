export { useInsertIntoChat } from './drafting/use-insert-into-chat'
