import type { VexoPage } from './page'

/** A chart as it is sent to `/vexo/explain`. */
export interface ExplainRequest {
  title: string
  desc?: string
  cols?: string[]
  rows?: (string | number)[][]
  /** what can be read in the drawing, where there is no table */
  text: string
  page?: VexoPage
}
