/*
 * Lists the failures the app reported, grouped, with how often each came and how many people it
 * struck. AppErrorsTab loads the groups and shows NotLoaded with a retry as long as it has no
 * data. It holds which group is open; ErrorRow keeps no state of its own, is told isOpen and
 * reports a press through onPress. The stack comes with the loaded groups, so opening a row asks
 * the service for nothing more.
 */
import { useState } from 'react'
import type { ClientErrorGroup } from '../../../model/operator/methods'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Card, Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { opsDateTime } from '../formats'

export function AppErrorsTab() {
  const { data, error, reload } = useLoaded(() => rpc('ops.clientErrors'), [], { live: false })
  // One id for the whole list, '' for none, so opening a row closes the one before. Pressing the
  // open row sets '' again.
  const [open, setOpen] = useState('')
  if (!data) return <NotLoaded error={error} retry={reload} />
  return (
    <Section
      title="App errors"
      aside={`${data.total7} in the last 7 days`}
      info="Crashes and failures the app reported in the last 30 days. Emails, phone numbers, ID numbers and tokens are removed before they are stored."
    >
      {data.items.length === 0 && <p className="text-muted text-sm">Nothing reported. Good.</p>}
      {data.items.length > 0 && (
        <Card>
          {data.items.map(item => (
            <ErrorRow
              key={item.id}
              item={item}
              isOpen={open === item.id}
              onPress={() => setOpen(open === item.id ? '' : item.id)}
            />
          ))}
        </Card>
      )}
    </Section>
  )
}

function ErrorRow({ item, isOpen, onPress }: { item: ClientErrorGroup; isOpen: boolean; onPress(): void }) {
  const { msg, n, company, page, platform, build, people, first, last, stack, ua } = item
  // ?? stands in for a missing company only, while || also replaces an empty page or build: a
  // build of '' reads "build ?".
  const where = [company ?? 'Not signed in', page || '?', platform, `build ${build || '?'}`]
  return (
    <div className="border-line border-t first:border-t-0">
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={onPress}
        className="no-hit block w-full px-4 py-3 text-left transition-colors hover:bg-hover"
      >
        <span className="flex gap-3 text-sm">
          <span className="min-w-0 grow truncate font-medium">{msg}</span>
          <span className="tabular-nums text-muted">×{n}</span>
        </span>
        <span className="block text-compact text-faint">
          {[...where, `${people} ${people === 1 ? 'person' : 'people'}`, `last ${opsDateTime(last)}`].join(
            ' · ',
          )}
        </span>
      </button>
      {/* beside the button, so that it can be marked and copied */}
      {isOpen && (
        <pre className="mx-4 mb-3 max-h-96 overflow-auto whitespace-pre-wrap break-words rounded-md bg-surface p-3 text-compact">
          {`${stack || '(no stack)'}\n\n${ua}\nfirst ${opsDateTime(first)}`}
        </pre>
      )}
    </div>
  )
}
