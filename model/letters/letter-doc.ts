/** A letter's wording, as the letter editor writes it; what differs from letter to letter stands in `field` nodes. */
export interface LetterDoc {
  type: 'doc'
  content?: LetterNode[]
}

export interface LetterNode {
  type: string
  attrs?: Record<string, unknown>
  content?: LetterNode[]
  text?: string
  marks?: { type: string }[]
}
