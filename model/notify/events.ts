export interface NotifyEvents {
  /** a device showed a message whose sender wanted to know */
  'push.delivered': { person: string; receipt: string }
}
