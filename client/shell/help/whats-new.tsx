/*
 * Holds the list of changes and the dialog that draws it. The dialog keeps the order of the array
 * and doesn't sort, so a new entry has to go in at the front. The Help menu also takes the first
 * entry as the newest, to decide whether there is unseen news.
 */
import { Dialog, DialogContent, DialogDescription, DialogHeader, DialogTitle } from '../../ui/dialog'

interface Change {
  /**
   * Year, month and day as "2026-10-24", shown as "24 October 2026". The dialog appends T00:00 so
   * that it is read as local midnight; a bare date would be read as UTC and show the day before
   * anywhere west of it.
   */
  date: string
  /**
   * Has to be unique in the list, not only within its day: it is the React key of the entry. For
   * the first entry it is also part of the marker that the Help menu stores.
   */
  title: string
  body: string
}

/** What changed for the people who use VexoKX, newest first. */
export const CHANGES: Change[] = [
  {
    date: '2026-10-24',
    title: 'Fold the sidebar to icons',
    body: 'Press [ or use the button at the top to give your pages more room. Hover an icon to see what is under it.',
  },
  {
    date: '2026-10-24',
    title: 'One screen to sign in and sign up',
    body: 'Enter your email and a code brings you in, whether your company is already here or you are about to set it up.',
  },
  {
    date: '2026-10-24',
    title: 'Delete drafts and people who have left',
    body: 'What you no longer need can go. What the law wants kept stays where it is.',
  },
  {
    date: '2026-10-23',
    title: 'Page tours moved into Help',
    body: 'Open Help on any page to be shown around it in half a minute.',
  },
  {
    date: '2026-10-23',
    title: 'A welcome, a list of first steps and a short tour',
    body: 'New people see what VexoKX does for them, and what to do first. The list ticks itself off.',
  },
  {
    date: '2026-10-23',
    title: 'Any company can sign itself up',
    body: 'Set up a company in a minute and invite your team from the first screen.',
  },
  {
    date: '2026-10-22',
    title: "Download all of your company's data",
    body: 'Owners can take a complete copy with them at any time.',
  },
  {
    date: '2026-10-22',
    title: 'One email, several companies',
    body: 'Work for more than one? Switch between them from your name at the bottom of the sidebar.',
  },
  {
    date: '2026-10-22',
    title: 'A faster service',
    body: 'VexoKX now runs on a server of its own. Pages open sooner and stay up to date by themselves.',
  },
]

/**
 * Holds no state of its own: closing it by any means goes through setOpen, and the caller has to
 * pass the new value back as open. Reading the news is noted by the caller as well, so opening
 * this dialog from elsewhere would leave the dot in the Help menu.
 */
export function WhatsNewDialog({ open, setOpen }: { open: boolean; setOpen(open: boolean): void }) {
  return (
    <Dialog open={open} onOpenChange={setOpen}>
      <DialogContent className="sm:max-h-[80vh] sm:max-w-[520px]">
        <DialogHeader>
          <DialogTitle>What's new</DialogTitle>
          <DialogDescription>Changes to VexoKX, newest first.</DialogDescription>
        </DialogHeader>
        <ol className="ml-1 space-y-5 border-line-strong border-l pl-5">
          {CHANGES.map(({ date, title, body }) => (
            <li key={title} className="relative">
              <span className="absolute top-1.5 -left-[25px] size-2 rounded-full bg-violet ring-4 ring-card" />
              <time dateTime={date} className="num text-faint text-xs">
                {new Date(`${date}T00:00`).toLocaleDateString('en-GB', {
                  day: 'numeric',
                  month: 'long',
                  year: 'numeric',
                })}
              </time>
              <p className="font-medium text-sm">{title}</p>
              <p className="text-muted text-sm">{body}</p>
            </li>
          ))}
        </ol>
      </DialogContent>
    </Dialog>
  )
}
