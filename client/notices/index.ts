export { NoticesWaiting } from './reading/notices-waiting'
