import type { ComponentProps } from 'react'
import { RecordOfficeSheet } from './record-office-sheet'

type AddDirectorSheetProps = Pick<
  ComponentProps<typeof RecordOfficeSheet>,
  'open' | 'view' | 'onPerson' | 'onDone' | 'onClose'
>

/** For where a director is missing; the first one in the book is usually the managing director. */
export const AddDirectorSheet = ({ view, ...sheet }: AddDirectorSheetProps) => (
  <RecordOfficeSheet
    {...sheet}
    view={view}
    title="Add a director"
    desc="Recorded in the company book (register of directors). Pick them from People or add someone new."
    start={{
      holderId: '',
      role: view.directors.length ? 'director' : 'managing_director',
      from: view.co.incorporated || view.today,
    }}
  />
)
