export { openOutsideServices } from './outside-services'
export { type FakeCall, VOICE_SERVICES } from './voice-services'
