/*
 * Shows the person chosen for a role and opens the assignee picker to change them. The choice
 * belongs to the caller: value comes in as an id, and a pick goes straight out through onChange.
 * Picking nobody is ruled out, so a person can only be replaced.
 */
import { ChevronDown } from 'lucide-react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { findById } from '../../core/find-by-id'
import { mergeClasses } from '../../ui/merge-classes'
import { PersonAvatar } from '../glyphs/person-avatar'
import { AssigneePicker } from '../pickers/assignee-picker'
import { NamedControl } from './named-control'

interface PersonChoiceProps {
  boot: ProjectsBoot
  /** what the person is chosen as */
  label: string
  /**
   * The id of a person in boot.people.
   */
  value: string
  onChange(id: string): void
  /** only the name shows */
  disabled?: boolean
}

/** Somebody who answers for something: there is always one. */
export function PersonChoice({ boot, label, value, onChange, disabled = false }: PersonChoiceProps) {
  // Nobody is found for an empty or unknown id; the field then reads as no one, though the picker
  // still offers no such choice.
  const person = findById(boot.people, value)
  return (
    <NamedControl label={label}>
      <div className="grid">
        <AssigneePicker
          boot={boot}
          label={label}
          allowNone={false}
          disabled={disabled}
          value={value}
          onPick={onChange}
          trigger={
            <span
              className={mergeClasses(
                'flex h-10 min-w-0 items-center gap-2 text-sm',
                !disabled && 'w-full rounded-md border border-line-strong px-3',
              )}
            >
              <PersonAvatar person={person} size={22} />
              <span className="truncate">{person?.name ?? 'No one'}</span>
              {!disabled && <ChevronDown className="ml-auto size-4 text-faint" aria-hidden="true" />}
            </span>
          }
        />
      </div>
    </NamedControl>
  )
}
