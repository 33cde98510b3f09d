/** What somebody says yes to is what they saw: a look that tells at least this until it moves on. */
export interface Seen {
  fn: string
  args: unknown[]
  told: unknown
}
