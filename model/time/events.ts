export interface TimeEvents {
  /** days became holidays, or no longer are */
  'holidays.changed': { days: string[] }
}
