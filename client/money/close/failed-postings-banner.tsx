/*
 * Lists postings that didn't reach the books, grouped by source with their months and the reason,
 * and lets the user send them all again after a confirmation.
 */
import { toast } from 'sonner'
import { monthYear } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'

/** What other parts of the company approved, and the books don't hold yet. */
export function FailedPostingsBanner() {
  const { data } = useLoaded(() => rpc('acc.sync.summary'))
  const { busy, step } = useStep()
  // Nothing is drawn while loading, after a failed load without data, or when the list is empty,
  // so the page shows no gap for it.
  if (!data?.items.length) return null
  const again = async () => {
    const isSure = await ask({
      title: 'Try the postings again?',
      body: 'Each one is posted to the books from its own record, exactly as if it had worked the first time. One that still fails stays here with its reason.',
      confirm: 'Try again',
    })
    // Declining ends here, before step starts, so the button never turns to its busy text.
    if (!isSure) return
    await step('again', async () => {
      const { n } = await rpc('acc.sync.retry')
      // A count of 0 is a normal answer, so it gets a neutral message and not an error.
      if (n) toast.success(`Sent ${n} again.`)
      else toast.info('Nothing to send again.')
    })
  }
  return (
    <NoteBox className="mb-5">
      {data.items.map(({ source, months, why }) => (
        <p key={source}>
          The {source} of {joinNames(months.map(monthYear))} didn’t reach the books. {why}
        </p>
      ))}
      <Button variant="outline" size="sm" className="mt-2" disabled={Boolean(busy)} onClick={again}>
        {busy ? 'Sending…' : 'Try again'}
      </Button>
    </NoteBox>
  )
}
