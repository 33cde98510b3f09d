/*
 * Draws the title, section and date inputs that the dialogs for adding and for renaming a paper
 * share. They hold no state: each input reports just its own part, and the dialog must merge that
 * into the place it keeps.
 */
import { LONGEST_TITLE } from '../../../model/documents/document'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { DateField } from '../book/date-field'
import { SectionSelect } from './section-select'

export interface PaperPlace {
  title: string
  /**
   * As stored, with a bare slash, not as the list shows it.
   */
  section: string
  date: string
}

interface PaperFieldsProps {
  place: PaperPlace
  onChange(change: Partial<PaperPlace>): void
}

/** What a paper is called, and where it lies in the folder. */
export const PaperFields = ({ place, onChange }: PaperFieldsProps) => (
  <>
    <Field label="Title">
      <FormInput value={place.title} onChange={title => onChange({ title })} maxLength={LONGEST_TITLE} />
    </Field>
    <Field label="Goes in">
      <SectionSelect value={place.section} onChange={section => onChange({ section })} />
    </Field>
    <Field label="Dated">
      <DateField value={place.date} onChange={date => onChange({ date })} />
    </Field>
  </>
)
