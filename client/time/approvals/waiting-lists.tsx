/*
 * Draws a list for each titled sort of waiting item that modules register and the caller's
 * predicate lets through. Each list loads its own pages, folds a long result behind a link and
 * reloads when a row is answered. A row can ask to be held, which keeps it on screen after the
 * service has dropped it. A list with nothing to show vanishes, unless its module supplies an
 * empty text meant for this reader.
 */
import { Suspense, useState } from 'react'
import type { WaitingItem, WaitingSort } from '../../../model/waiting'
import { useAuth } from '../../core/auth'
import type { WaitingPart } from '../../core/client-module'
import { meets } from '../../core/needs'
import { LiveAreas } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { useWaitingRows, WaitingRow } from '../../core/waiting-rows'
import { MoreRows } from '../../ui/more-rows'
import { ErrorState } from '../../ui/states'
import { Coming, useArrival } from '../../ui/together'
import { useFoldedList } from '../../ui/use-folded-list'
import { useJustMoved } from '../../ui/use-just-moved'
import { WaitingList } from './waiting-list'

const MOST_SHOWN = 6

/** What else waits for the reader, in a list for each sort that modules bring here. */
export const WaitingLists = ({ of }: { of(sort: WaitingSort): boolean }) =>
  useWaitingRows().map(
    ({ sort, title, areas, empty }) =>
      title &&
      of(sort) && (
        <LiveAreas key={sort} value={areas}>
          <Suspense fallback={<Coming />}>
            <ListOfSort sort={sort} title={title} empty={empty} />
          </Suspense>
        </LiveAreas>
      ),
  )

interface ListOfSortProps extends Pick<WaitingPart<WaitingSort>, 'empty'> {
  sort: WaitingSort
  title: string
}

function ListOfSort({ sort, title, empty }: ListOfSortProps) {
  const boot = useAuth()?.boot
  const {
    list,
    items = [],
    total,
    error,
    reload,
    ...rest
  } = usePages(asked => rpc('waits.list', sort, asked), sort)
  useArrival(Boolean(list || error))
  // Folds by MOST_SHOWN. The foot offers further pages once more than 6 rows are shown, so not
  // while the list is folded.
  const { shown, link } = useFoldedList(items, MOST_SHOWN, `Show all ${total ?? 0}`)
  const [held, setHeld] = useState<WaitingItem>()
  // A held item that the reload no longer brings is put in front of the rest. Taking it out would
  // unmount its row, and with it whatever the row has open.
  const rows = held && !shown.some(({ id }) => id === held.id) ? [held, ...shown] : shown
  const justMoved = useJustMoved(rows)
  // Rows already in hand outrank an error: a failed reload leaves them standing.
  if (error && !rows.length)
    return <ErrorState compact title={`${title} didn't load`} error={error} retry={reload} />
  // Compares with 0 and not with a falsy total, because `total` is undefined until an answer has
  // come and the empty text would otherwise show too early.
  const isExpected = total === 0 && boot && empty && meets(empty.need, boot.me, boot)
  if (!rows.length && !isExpected) return null
  // WaitingList swaps its rows for the empty text as soon as the count is 0. A held row can stand
  // while `total` is 0, so the text is handed over just when there are no rows.
  return (
    <div className={`contents ${justMoved ? 'pointer-events-none' : ''}`}>
      <WaitingList
        title={title}
        count={total ?? 0}
        {...(empty && !rows.length && { empty: { title: empty.title, body: empty.body } })}
        foot={
          <>
            {shown.length > MOST_SHOWN && <MoreRows {...rest} />}
            {link && <p className="mt-3 text-sm">{link}</p>}
          </>
        }
      >
        {rows.map(item => (
          <WaitingRow
            key={item.id}
            sort={sort}
            record={item.record}
            onDone={reload}
            onHold={isHeld => setHeld(isHeld ? item : undefined)}
          />
        ))}
      </WaitingList>
    </div>
  )
}
