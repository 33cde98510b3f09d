export interface NotifyLiveEvents {
  /** the bell's list has changed */
  bell: object
}
