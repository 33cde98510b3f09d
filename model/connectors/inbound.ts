/** How outside tools act on the company's data. The key itself is told once, when it's made. */
export interface InboundWebhook {
  /** a key is in use */
  set: boolean
  /** it ended as a copy of VexoKX was brought back: the tools need a new one */
  stopped: boolean
  /** by which people know the key again */
  end: string
  by: string
  /** moments, empty for never */
  createdAt: string
  /** when it ends, as whoever made it is no owner any more */
  endsAt: string
  uses: number
  lastAt: string
  lastHook: string
  lastOk: boolean
  lastError: string
  /** a hook's name follows directly */
  url: string
  workspace: string
  hooks: InboundHook[]
}

export interface InboundHook {
  name: string
  label: string
  ready: boolean
}
