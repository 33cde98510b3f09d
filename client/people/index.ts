export { useAccessActions } from './access/use-access-actions'
