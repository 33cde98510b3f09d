/** What a letter begins with, as far as whoever opens it knows. */
export interface LetterPreset {
  template?: string
  personIds?: string[]
  answers?: Record<string, string>
  /** the day for which these letters are due; all of them go out together */
  due?: string
  /** for those who may change the wording */
  subject?: string
  /** what somebody asked for, in their words */
  brief?: string
  /** what else somebody decided who wrote it for others to send */
  fills?: Record<string, string>
  signerId?: string
  note?: string
  /** the request that the letter answers */
  requestId?: string
}
