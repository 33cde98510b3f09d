/** What another service sent to an address of ours, as it came: signatures are made over the very letters. */
export interface ServiceMessage {
  body: string
  /** names in small letters */
  headers: Record<string, string>
  /** what the address asks for, where the key came beside it, or its query where there is no key */
  asks?: string | undefined
}

/** For services that go by a public standard, which says the status and the headers as well. */
export interface ServiceAnswer {
  status: number
  headers: Record<string, string>
  body: string
}

/** With which a company's own tools prove themselves, in place of a key in the address. */
export const SECRET_HEADER = 'X-VexoKX-Secret'
export const WORKSPACE_HEADER = 'X-VexoKX-Workspace'
/** By this people know what the key is for; what follows is the key. */
export const SECRET_BEGINS = 'vkx_in_'
