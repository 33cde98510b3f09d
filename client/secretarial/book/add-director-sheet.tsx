import { RecordOfficeSheet, type RecordOfficeSheetProps } from './record-office-sheet'

interface AddDirectorSheetProps extends Omit<RecordOfficeSheetProps, 'title' | 'desc' | 'start'> {
  today: string
}

/** From where a paper needs a board that the book doesn't have yet; whoever comes first is its managing director. */
export function AddDirectorSheet({ view, today, ...sheet }: AddDirectorSheetProps) {
  return (
    <RecordOfficeSheet
      {...sheet}
      title="Add a director"
      desc="Recorded in the company book (register of directors). Pick them from People or add someone new."
      view={view}
      start={{
        holderId: '',
        role: view.directors.length ? 'director' : 'managing_director',
        from: view.co.incorporated || today,
      }}
    />
  )
}
