/** Something to know about a grade, an offer or a split; `block` refuses it. */
export interface GradeCheck {
  level: 'warn' | 'block'
  code: 'band' | 'floor' | 'basic_share' | 'split' | 'fund'
  text: string
}
