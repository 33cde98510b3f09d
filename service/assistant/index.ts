export { askModel, modelObstacle } from './ask-model'
export { workOf } from './run/work'
