/*
 * Listens for keys on the whole window, leads to pages by G and a letter, and shows the dialog
 * that lists the shortcuts. GO_KEYS feeds the listener, the dialog's list and the hints from
 * goKeysTo, so a new entry reaches all three. The caller owns whether the dialog is open. Both the
 * listener and the list ask allows, so nobody is shown or taken to a page closed to them.
 */
import { useRef } from 'react'
import { useApp } from '../../core/app-context'
import { Dialog, DialogContent, DialogDescription, DialogHeader, DialogTitle } from '../../ui/dialog'
import { Kbd } from '../../ui/kbd'
import { isForPage, useWindowKeys } from '../../ui/use-window-keys'

/** G and then a letter goes there. */
const GO_KEYS = [
  ['h', 'home', 'Home'],
  ['p', 'people.directory', 'People'],
  ['o', 'training.home', 'Onboarding'],
  ['t', 'time.home', 'Time'],
  ['l', 'leads.today', 'Leads'],
  ['i', 'incentives.home', 'Incentives'],
  ['c', 'compliance.overview', 'Compliance'],
  ['s', 'settings', 'Settings'],
  ['m', 'money.home', 'Money'],
] as const

/** "G P" for a page that two keys lead to. */
export function goKeysTo(page: string) {
  // Gives undefined for a page without a letter, so callers have to cope with no hint:
  // "money.home" gives "G M", "settings.company" nothing.
  const letter = GO_KEYS.find(([, to]) => to === page)?.[0]
  return letter && `G ${letter.toUpperCase()}`
}

/**
 * Milliseconds that a G stays good for. With G at 10,000 a letter at 11,199 still counts, and one
 * at 11,200 comes too late.
 */
const PATIENCE = 1_200

/** The keys that lead about, and the dialog that lists them. */
export function Shortcuts(props: { open: boolean; setOpen(open: boolean): void }) {
  useGoShortcuts(() => props.setOpen(true))
  return <ShortcutsDialog {...props} />
}

function useGoShortcuts(openDialog: () => void) {
  const { go, allows } = useApp()
  // A ref, since noting a G has nothing to redraw. The starting 0 lies so far back that a letter
  // without a G before it is never recent.
  const pressedG = useRef(0)
  useWindowKeys(event => {
    const { key, ctrlKey, metaKey, altKey } = event
    // This combination skips the isForPage test, so it opens the dialog even where a plain "?" is
    // left alone.
    const asked = (ctrlKey || metaKey) && key === '/'
    // Shift isn't tested here: many keyboards need it for "?", and letters are compared in lower
    // case anyway.
    const free = !ctrlKey && !metaKey && !altKey && isForPage(event)
    if (asked || (free && key === '?')) {
      event.preventDefault()
      return openDialog()
    }
    if (!free) return
    if (key.toLowerCase() === 'g') {
      pressedG.current = Date.now()
      return
    }
    const recent = Date.now() - pressedG.current < PATIENCE
    // Cleared before the checks, so the next free key uses up the G whether or not it leads
    // anywhere: G, X, P goes nowhere, even within the time. The age has to be worked out first, or
    // it would be measured from 0.
    pressedG.current = 0
    const page = GO_KEYS.find(([letter]) => letter === key.toLowerCase())?.[1]
    // Returns before preventDefault, so a key that leads nowhere keeps what the browser does with
    // it.
    if (!recent || !page || !allows(page)) return
    event.preventDefault()
    go(page)
  })
}

function ShortcutsDialog({ open, setOpen }: { open: boolean; setOpen(open: boolean): void }) {
  const { allows } = useApp()
  // Changes only the labels in the list; the listener above takes Ctrl and ⌘ on every system.
  const [modifier, alt] = /Mac|iPhone|iPad/.test(navigator.userAgent) ? ['⌘', '⌥'] : ['Ctrl', 'Alt']
  return (
    <Dialog open={open} onOpenChange={setOpen}>
      <DialogContent className="sm:max-w-[460px]">
        <DialogHeader>
          <DialogTitle>Keyboard shortcuts</DialogTitle>
          <DialogDescription>Work without the mouse. Press G, then the letter.</DialogDescription>
        </DialogHeader>
        <Group title="Anywhere">
          <Keys label="Search pages, people and actions" keys={[modifier, 'K']} />
          <Keys label="Show these shortcuts" keys={['?']} />
          <Keys label="Close a panel or dialog" keys={['Esc']} />
          <Keys label="Go to the latest message and its Undo" keys={[alt, 'T']} />
          <Keys label="Fold or unfold the sidebar" keys={['[']} />
        </Group>
        <Group title="Go to">
          {GO_KEYS.filter(([, page]) => allows(page)).map(([letter, page, label]) => (
            <Keys key={page} label={label} keys={['G', letter.toUpperCase()]} between="then" />
          ))}
        </Group>
      </DialogContent>
    </Dialog>
  )
}

function Group({ title, children }: { title: string; children: React.ReactNode }) {
  return (
    <section>
      <h3 className="mb-1 font-medium text-muted text-xs">{title}</h3>
      <dl className="divide-y divide-line">{children}</dl>
    </section>
  )
}

function Keys({ label, keys, between }: { label: string; keys: string[]; between?: string }) {
  return (
    <div className="flex items-center justify-between py-2 text-sm">
      <dt>{label}</dt>
      <dd className="flex items-center gap-1.5 text-faint text-xs">
        {keys.map((key, index) => (
          <span key={key} className="flex items-center gap-1.5">
            {index > 0 && between}
            <Kbd>{key}</Kbd>
          </span>
        ))}
      </dd>
    </div>
  )
}
