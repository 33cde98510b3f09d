/*
 * Compares each product's commission with the loaded scheme rates and shows a note per scheme when
 * some commission is paid by none of them.
 */
import type { Product } from '../../../model/leads/products'
import { joinNames } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { NoteBox } from '../../ui/note-box'
import { PageLink } from '../../ui/page-link'

/** A scheme pays by its own rates: a share that stands in the price list alone reaches nobody. */
export function OtherRates({ products }: { products: Product[] }) {
  const { data: schemes = [] } = useLoaded(() => rpc('inc.rates'))
  // One scheme paying the exact share is enough to drop a product. A missing rate counts as 0, so
  // a commission of 0 is met, while 3 with no rate is not.
  const unpaid = products.filter(
    ({ id = '', name, commission }) =>
      name && commission !== null && !schemes.some(({ rates }) => (rates[id] ?? 0) === commission),
  )
  return schemes.map(({ scheme, name, rates }) => {
    const others = unpaid.map(({ id = '', name: product }) =>
      rates[id] ? `${rates[id]}% on ${product}` : `nothing on ${product}`,
    )
    if (!others.length) return null
    return (
      <NoteBox key={scheme} className="mt-3">
        Sellers earn by “{name}”, which pays{' '}
        {others.length > MOST_NAMED
          ? `other shares on ${others.length} products`
          : joinNames([...new Set(others)])}
        .{' '}
        <PageLink page="incentives.scheme" params={{ id: scheme }}>
          Change its rates
        </PageLink>
      </NoteBox>
    )
  })
}

/**
 * Counted before equal texts are merged: four products are named, five become a number.
 */
const MOST_NAMED = 4
