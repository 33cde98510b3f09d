import type { RichDoc } from '../../../model/rich/rich-doc'

/** What somebody made of a drafted text. */
export interface HandEdit {
  body: RichDoc
  /** the draft that they saw */
  drafted: string
}

export type Wording = ReturnType<typeof wordingOf>

/** The text of a paper, which follows what is answered until somebody changes it by hand. */
export const wordingOf = (
  drafted: string,
  edit: HandEdit | undefined,
  setEdit: (edit: HandEdit | undefined) => void,
) => ({
  drafted,
  body: edit?.body,
  isOutdated: Boolean(edit) && edit?.drafted !== drafted,
  write: (body: RichDoc) => setEdit({ body, drafted }),
  drop: () => setEdit(undefined),
})
