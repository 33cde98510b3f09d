export const BILLINGS = { once: 'One-off', monthly: 'Monthly', yearly: 'Yearly' } as const
export type Billing = keyof typeof BILLINGS

/** What the company sells; prices in taka before VAT, shares in per cent. */
export interface Product {
  id?: string | undefined
  name: string
  price: number | null
  billing: Billing
  commission: number | null
  /** variants of one plan, which earn the same share */
  group?: string | undefined
}

export interface PriceSettings {
  products: Product[]
  vatRate: number
  commissionMode: 'once' | 'recurring'
  /** a customer who leaves within so many days takes the commission along; 0 for never */
  clawbackDays: number
  /** weekdays without calls, as in "Fri" */
  offDays: string[]
  /** as it was read: a save over somebody else's is refused */
  rev?: number | undefined
}

/** Two of one name are told apart by how they are paid. */
export function productLabels(products: Product[]) {
  return products.map(({ name, billing }) =>
    products.filter(other => other.name.toLowerCase() === name.toLowerCase()).length > 1
      ? `${name} · ${BILLINGS[billing]}`
      : name,
  )
}

/** The product that a text names, such as what somebody typed years ago. */
export function productForPlan<Named extends Pick<Product, 'name' | 'group' | 'billing'>>(
  products: Named[],
  plan: string,
): Named | undefined {
  const text = plan.trim().toLowerCase()
  if (!text) return undefined
  const labels = productLabels(products as unknown as Product[])
  const exact = products.find(
    ({ name }, place) => name.toLowerCase() === text || labels[place]?.toLowerCase() === text,
  )
  if (exact) return exact
  const keyOf = ({ group, name }: Named) => (group || name).toLowerCase()
  const named = products.filter(product => holdsWord(text, keyOf(product)))
  const longest = Math.max(0, ...named.map(product => keyOf(product).length))
  const closest = named.filter(product => keyOf(product).length === longest)
  const isYearly = /annual|year/.test(text)
  return closest.find(({ billing }) => (billing === 'yearly') === isYearly) ?? closest[0]
}

function holdsWord(text: string, word: string) {
  const isPart = (sign = '') => /[\p{L}\p{M}\p{N}]/u.test(sign)
  for (let at = word ? text.indexOf(word) : -1; at >= 0; at = text.indexOf(word, at + 1))
    if (!isPart(text[at - 1]) && !isPart(text[at + word.length])) return true
  return false
}
