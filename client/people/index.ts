export { askToLetIn } from './access/ask-to-let-in'
export { useAccessActions } from './access/use-access-actions'
export { JoiningSteps } from './joining/steps/joining-steps'
export { useJoinApi } from './joining/steps/use-join-api'
