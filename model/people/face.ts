export type Gender = 'f' | 'm' | ''

/** One entry of the company's faces: a photo, a figure somebody chose, or what one is drawn from. */
export interface FaceRecord {
  /** the person's id; seeds their figure */
  id: string
  pid?: string
  name: string
  /** they have one, also while their figure shows */
  hasPhoto: boolean
  photo?: string
  g: Gender
  fig?: FigureChoice
}

/** Variant names of the drawing style; what is empty is drawn from the seed. */
export interface FigureChoice {
  hair?: string
  beard?: string
  glasses?: string
  bg?: string
  body?: string
  eyes?: string
  brows?: string
  lips?: string
  nose?: string
  use?: 'figure' | 'photo'
}
