/** What a method's name doesn't tell of it, or tells wrongly; its module says so beside its contract. */
export type Trait =
  | 'read'
  | 'change'
  /** may be otherwise a moment later: asked anew each time */
  | 'read anew'
  /** happens on any page, or is more than a look: not fetched ahead with the page it happened on */
  | 'read apart'

export type Traits<Contract> = { readonly [Name in keyof Contract]?: Trait }
