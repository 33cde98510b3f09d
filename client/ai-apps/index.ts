export { AiAppCards } from './ai-app-cards'
export { ConnectScreen } from './consent/connect-screen'
