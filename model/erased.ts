/** By what somebody who was erased is known wherever others wrote of them, and since when they could have. */
export interface KnownBy {
  /** ids, full names, numbers and addresses */
  traces: string[]
  since: string
}
