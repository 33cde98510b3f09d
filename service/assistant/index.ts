export { workOf } from './run/work'
