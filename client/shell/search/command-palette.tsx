/*
 * Draws the search dialog, while usePaletteGroups decides what is in it: the typed text goes in,
 * and ranked groups of rows come back. The dialog's own filter is off, since it would sort and
 * hide those rows a second time. OpenPalette is mounted just while the palette is open, so the
 * text and the chosen row last for one opening. A failed search is told above the rows, which stay
 * usable.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { errorString } from '../../core/error-texts'
import {
  CommandDialog,
  CommandEmpty,
  CommandGroup,
  CommandInput,
  CommandItem,
  CommandList,
} from '../../ui/command'
import { LinkButton } from '../../ui/form/link-button'
import { useStart } from '../start/start-context'
import { usePaletteGroups } from './use-palette-groups'

interface CommandPaletteProps {
  setOpen(open: boolean): void
  openShortcuts(): void
}

/** One field to find any record, go to any page and start what people often do. */
export function CommandPalette({ open, ...rest }: CommandPaletteProps & { open: boolean }) {
  // always mounted, so that what is typed right after Ctrl+K reaches the field; it begins empty each time
  return open && <OpenPalette {...rest} />
}

function OpenPalette({ setOpen, openShortcuts }: CommandPaletteProps) {
  const [typed, setTyped] = useState('')
  const field = useRef<HTMLInputElement>(null)
  const { groups, search } = usePaletteGroups({
    typed,
    setTyped,
    close: () => setOpen(false),
    // The button that was pressed goes away with its row. Without this the focus would be lost and
    // further typing wouldn't reach the field.
    onRemoved: () => field.current?.focus(),
    openShortcuts,
  })
  useTickedStep()

  // Rows without select are disabled, so they can't be the one Enter takes. If the line about
  // searching stands alone, first is undefined and no row is marked.
  const first = groups[0]?.rows.find(({ select }) => select)?.id
  const [chosen, setChosen] = useState<string>()
  return (
    <CommandDialog
      open
      onOpenChange={setOpen}
      command={{
        shouldFilter: false,
        // the first row, whatever arrives above it, until somebody chooses another
        value: chosen ?? first ?? '',
        // Going back to the first row counts as no choice. With rows a and b, moving to b keeps b
        // even when c arrives on top; moving back to a stores undefined, so c is marked once it
        // arrives.
        onValueChange: id => setChosen(id === first ? undefined : id),
      }}
    >
      <CommandInput
        ref={field}
        placeholder="Search people, leads, items, documents…"
        inputMode="search"
        enterKeyHint="search"
        value={typed}
        onValueChange={setTyped}
      />
      <CommandList className="sm:max-h-[420px]">
        {Boolean(search.error) && (
          <p role="status" className="border-line border-b px-4 py-3 text-muted text-sm">
            Search didn't answer. {errorString(search.error)}{' '}
            <LinkButton onClick={search.retry}>Search again</LinkButton>
          </p>
        )}
        {groups.map(({ heading, rows }) => (
          <CommandGroup key={heading} heading={heading}>
            {rows.map(({ id, select, draw }) => (
              <CommandItem key={id} value={id} disabled={!select} onSelect={select}>
                {draw()}
              </CommandItem>
            ))}
          </CommandGroup>
        ))}
        {!search.error && (
          <CommandEmpty>Nothing matches. Try a name, a phone number or an item key like OPS-12.</CommandEmpty>
        )}
      </CommandList>
    </CommandDialog>
  )
}

/** Opening the search is one of the first steps. */
function useTickedStep() {
  const { state, save } = useStart()
  // Saves just when the step is listed and still open, so later openings send nothing. While the
  // state isn't there yet nothing is saved either, and the next opening looks again.
  const tick = useEffectEvent(() => {
    if (state?.items.some(({ id, done }) => id === 'cmdk' && !done)) void save({ cmdk: true })
  })
  useEffect(() => tick(), [])
}
