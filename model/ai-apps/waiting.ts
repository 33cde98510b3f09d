export interface AiAppsWaiting {
  /** what an outside AI app asked for, and may not do by itself */
  'ai.action': null
}
