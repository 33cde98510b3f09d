import { type ReactNode, useRef, useState } from 'react'
import { plural } from '../../../model/words'
import { mergeClasses } from '../merge-classes'
import { LinkButton } from './link-button'

/** What it's called, what it is, and what may stand at the end of its line. */
export type DetailRow = [label: string, value: ReactNode, extra?: ReactNode]

interface DetailListProps {
  rows: DetailRow[]
  /** two columns where there is room for them */
  two?: boolean
}

/** What is known of something; the rest waits behind a button. */
export function DetailList({ rows, two = false }: DetailListProps) {
  const [showsAll, setShowsAll] = useState(false)
  const list = useRef<HTMLDListElement>(null)
  const filled = rows.filter(([, value]) => !isEmpty(value))
  const shown = showsAll ? rows : filled
  const hidden = rows.length - shown.length
  const showAll = () => {
    setShowsAll(true)
    // the button goes, and the focus with it
    list.current?.focus()
  }
  return (
    <div className="@container text-sm">
      {shown.length === 0 && <p className="py-2 text-muted">Nothing added yet.</p>}
      <dl
        ref={list}
        tabIndex={-1}
        className={mergeClasses(
          'outline-none',
          two && 'gap-x-12 @2xl:columns-2 @2xl:[column-rule:1px_solid_var(--line)]',
        )}
      >
        {shown.map(([label, value, extra], place) => (
          <div
            key={place}
            className={mergeClasses(
              'grid break-inside-avoid grid-cols-[40%_minmax(0,1fr)] gap-x-4 py-2 sm:grid-cols-[180px_minmax(0,1fr)]',
              two && '@2xl:grid-cols-[132px_minmax(0,1fr)] @4xl:grid-cols-[160px_minmax(0,1fr)]',
            )}
          >
            <dt className="text-compact text-muted">{label}</dt>
            <dd className="flex items-start gap-2">
              <span className="min-w-0 grow whitespace-pre-line break-words">
                {isEmpty(value) ? <span className="text-muted">Not added</span> : breaking(value)}
              </span>
              {extra && <span className="shrink-0">{extra}</span>}
            </dd>
          </div>
        ))}
      </dl>
      {hidden > 0 && (
        <p className="py-2">
          <LinkButton quiet onClick={showAll}>
            Show {plural(hidden, 'empty field')}
          </LinkButton>
        </p>
      )}
    </div>
  )
}

/** An address that is too long for its line goes on after its @. */
function breaking(value: ReactNode) {
  if (typeof value !== 'string' || !/^\S+@\S+$/.test(value)) return value
  const [name, host] = value.split('@')
  return (
    <>
      {name}@<wbr />
      {host}
    </>
  )
}

const isEmpty = (value: ReactNode) => value == null || value === '' || value === false
