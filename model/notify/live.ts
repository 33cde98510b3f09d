export interface NotifyLiveEvents {
  /** the bell's list has changed */
  bell: { /** something that was in it is gone, or reads otherwise */ isCorrected?: true }
}
