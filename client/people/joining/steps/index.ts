export { JoiningSteps } from './joining-steps'
export { useJoinApi } from './use-join-api'
