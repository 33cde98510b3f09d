export { changes } from './engine/changes'
export { workOf } from './run/work'
