import type { Parts } from '../kernel/parts'
import type { VexoPage } from './page'

/** What the assistant answers as it writes, by address. */
export interface AssistantStreams {
  '/vexo/explain'(chart: ExplainRequest): Parts<VexoRunEvent>
}

export interface ExplainRequest {
  title: string
  desc?: string
  cols?: string[]
  rows?: (string | number)[][]
  /** what can be read in the drawing, where there is no table */
  text: string
  page?: VexoPage
}

export type VexoRunEvent =
  | { t: 'text'; d: string }
  /** "consent" when the person hasn't allowed the AI providers, or not these */
  | { t: 'error'; text: string; code?: 'consent' }
