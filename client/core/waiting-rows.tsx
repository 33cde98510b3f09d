import { useState } from 'react'
import type { WaitingSort } from '../../model/waiting'
import type { ClientModule, WaitingPart, WaitingRowProps } from './client-module'
import { areasOf, lazyParts } from './lazy-parts'

let rows: ReturnType<typeof collect> | undefined
const collect = () => lazyParts(partsOf)

/** How each sort of waiting thing is drawn, in the order of its places. */
export function useWaitingRows() {
  const [all] = useState(() => {
    rows ??= collect()
    return rows
  })
  return all
}

/** Something that waits for the reader, whichever module it comes from; it is answered in place. */
export function WaitingRow<Sort extends WaitingSort>({
  sort,
  ...props
}: { sort: Sort } & WaitingRowProps<Sort>) {
  const row = useWaitingRows().find(row => row.sort === sort)
  return row && <row.Part {...props} />
}

/** Each row is given records of its own sort alone. */
// biome-ignore lint/suspicious/noExplicitAny: a list of rows for different records
type AnyPart = { sort: WaitingSort; areas: string[] } & WaitingPart<any>

const partsOf = (module: ClientModule) =>
  Object.entries(module.waits ?? {}).map(
    ([sort, part]) => ({ sort, areas: areasOf(module), ...part }) as AnyPart,
  )
