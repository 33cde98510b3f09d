import { NoteBox } from '../../../ui/note-box'

/** Where people who are new in a role tend to go wrong. */
export const PitfallsBox = ({ title, items }: { title: string; items: string[] }) =>
  items.length > 0 && (
    <NoteBox>
      <p className="font-medium">{title}</p>
      <ul className="mt-1 grid gap-1">
        {items.map(item => (
          <li key={item}>· {item}</li>
        ))}
      </ul>
    </NoteBox>
  )
