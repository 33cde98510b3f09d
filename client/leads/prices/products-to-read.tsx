/*
 * Lists the products as plain rows for those who can't change them, or says that an owner has yet
 * to add some.
 */
import { BILLINGS, type Product } from '../../../model/leads/products'
import { formatTaka } from '../../../model/money-text'
import { Card, Row } from '../../ui/layout'
import { EmptyState } from '../../ui/states'

/**
 * Keyed by the billing values. A yearly price of 15,000 reads ৳15,000 a year, and a single payment
 * gets no suffix.
 */
const EVERY = { once: '', monthly: ' a month', yearly: ' a year' }

export function ProductsToRead({ products }: { products: Product[] }) {
  if (!products.length)
    return (
      <EmptyState
        title="Add what you sell"
        body="Nothing on the list yet. An owner adds what the company sells."
      />
    )
  // Null and 0 differ here: no commission hides the text, while 0 shows as 0% commission. A
  // missing price also drops the suffix.
  return (
    <Card>
      {products.map(({ id, name, price, billing, commission }, place) => (
        <Row key={id} data-tour={place ? undefined : 'prices-list'}>
          <span className="min-w-0 grow">
            <span className="block break-words font-medium text-sm">{name}</span>
            <span className="block text-compact text-muted">
              {BILLINGS[billing]}
              {commission !== null && ` · ${commission}% commission`}
            </span>
          </span>
          <span className="num shrink-0 text-sm">
            {formatTaka(price)}
            {price !== null && EVERY[billing]}
          </span>
        </Row>
      ))}
    </Card>
  )
}
