import type { ChatBoot, ChatPerson } from '../../../model/chat/chat'
import { Avatar } from '../../ui/avatar'
import { TickList } from '../../ui/pickers/tick-list'
import { useIsPhone } from '../../ui/use-media'

interface PeoplePickerProps {
  boot: ChatBoot
  /** ids, in the order in which they were picked */
  picked: string[]
  onPick(picked: string[]): void
  /** only those whom the reader may add to groups and channels */
  addOnly?: boolean
  /** one at a time */
  single?: boolean
  /** why somebody can't be picked now, if so */
  whyNot?(person: ChatPerson): string | undefined
  autoFocus?: boolean
}

/** The people of the company, to pick those for a conversation. */
export function PeoplePicker({
  boot,
  picked,
  onPick,
  addOnly = false,
  single = false,
  whyNot,
  autoFocus = false,
}: PeoplePickerProps) {
  const isPhone = useIsPhone()
  return (
    <TickList
      items={boot.people.filter(person => person.id !== boot.me.id && (!addOnly || person.addable))}
      keyOf={({ id }) => id}
      textOf={({ name, title }) => `${name} ${title}`}
      isPicked={({ id }) => picked.includes(id)}
      onToggle={({ id }) => {
        const others = single ? [] : picked.filter(other => other !== id)
        onPick(picked.includes(id) ? others : [...others, id])
      }}
      whyNot={whyNot}
      searchLabel="Find people"
      autoFocus={autoFocus && !isPhone}
      nobody={() => 'Nobody matches.'}
      className="max-h-[260px]"
    >
      {person => (
        <>
          <Avatar id={person.id} name={person.name} size={26} />
          <span className="min-w-0">
            <span className="block truncate">{person.name}</span>
            <span className="block truncate text-muted text-xs">
              {whyNot?.(person) ?? aboutPerson(person)}
            </span>
          </span>
        </>
      )}
    </TickList>
  )
}

const aboutPerson = ({ title, away }: ChatPerson) =>
  [title, away && 'on leave today'].filter(Boolean).join(' · ')
