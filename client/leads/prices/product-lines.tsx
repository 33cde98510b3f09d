/*
 * Edits the price list line by line without holding a copy of it. A line reports just the field
 * that changed, withChange builds a new list from it, and the whole list goes up through onChange
 * to come back as products. The one piece of state here decides which line takes the focus.
 */
import { Plus, X } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { BILLINGS, type Billing, type Product } from '../../../model/leads/products'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { NativeSelect } from '../../ui/form/native-select'
import { NumberInput } from '../../ui/form/number-input'
import { InfoTip } from '../../ui/info-tip'
import { FORM_ENTRY } from '../../ui/input'
import { EmptyState } from '../../ui/states'
import { ICON_BUTTON } from '../../ui/toolbar'

/**
 * Reaching it disables the add button and changes its text; a list that is already longer still
 * shows in full.
 */
const MOST = 60
/**
 * Shared by the header and each line so their columns stay aligned from the sm width up: name,
 * price, billing, commission and the remove button. Changing the number of fields means changing
 * this too.
 */
const COLUMNS = 'sm:grid-cols-[minmax(0,1fr)_130px_116px_96px_36px]'

interface ProductLinesProps {
  products: Product[]
  onChange(products: Product[]): void
}

/** The price list as owners change it. */
export function ProductLines({ products, onChange }: ProductLinesProps) {
  // False at first, so opening the page doesn't pull the focus to the last line. After the first
  // add it stays true, and the last line is the one marked new.
  const [isAdding, setAdding] = useState(false)
  const add = () => {
    setAdding(true)
    // The new line has no id, so its place serves as its key. Null means not filled in, which
    // differs from a price or commission of 0.
    onChange([...products, { name: '', price: null, billing: 'once', commission: null }])
  }
  const isFull = products.length >= MOST
  // Built once because both the empty state and the foot of the list show it.
  const addButton = (
    <Button data-tour="prices-add" variant="outline" disabled={isFull} onClick={add}>
      {isFull ? (
        `You can add up to ${MOST} products`
      ) : (
        <>
          <Plus /> Add a product
        </>
      )}
    </Button>
  )
  if (!products.length)
    return (
      <EmptyState
        title="Add what you sell"
        body="A product, a service or a plan, with its price. When a lead becomes a customer, the team picks what they bought, and revenue and commission use its price."
        action={addButton}
      />
    )
  return (
    <div className="rounded-lg border border-line bg-card">
      <div className={`hidden items-center gap-2 px-4 pt-3 text-compact text-muted sm:grid ${COLUMNS}`}>
        <span>Name</span>
        <span>Price</span>
        <span>Billed</span>
        <span data-tour="prices-commission" className="flex items-center gap-0.5">
          Commission
          <CommissionTip />
        </span>
      </div>
      {products.map((product, place) => (
        <ProductLine
          key={product.id ?? place}
          product={product}
          isFirst={place === 0}
          isNew={isAdding && place === products.length - 1}
          onChange={fields => onChange(withChange(products, place, fields))}
          onRemove={() => onChange(products.toSpliced(place, 1))}
        />
      ))}
      <div className="flex flex-wrap items-center gap-3 border-line border-t px-4 py-3">
        {addButton}
        <span className="flex items-center gap-1 text-compact text-muted sm:hidden">
          About commission
          <CommissionTip />
        </span>
      </div>
    </div>
  )
}

/**
 * Placed twice: in the column header on wide screens, and beside the add button on phones, where
 * that header is hidden.
 */
const CommissionTip = () => (
  <InfoTip label="About commission">
    The share of the price before VAT a seller earns on each sale. Used until you set up Incentives; after
    that, its rates apply.
  </InfoTip>
)

/** Variants of one plan earn the same share. */
function withChange(products: Product[], place: number, fields: Partial<Product>) {
  // Undefined for a product without a group. The check on group below then stops products without
  // one from matching each other.
  const group = products[place]?.group
  return products.map((product, at) => {
    // The edited line takes all the changed fields; its group shares nothing but commission.
    if (at === place) return { ...product, ...fields }
    // Tested against undefined, so a cleared commission (null) and 0 spread as well. With two
    // variants at 10, typing 7.5 in one gives 7.5 in both, while their prices of 1500 and 15,000
    // stay apart.
    return group && product.group === group && fields.commission !== undefined
      ? { ...product, commission: fields.commission }
      : product
  })
}

interface ProductLineProps {
  product: Product
  isFirst: boolean
  isNew: boolean
  /**
   * Takes just the changed fields. An emptied number must arrive as null, since withChange reads
   * an undefined commission as not changed.
   */
  onChange(fields: Partial<Product>): void
  onRemove(): void
}

function ProductLine({ product, isFirst, isNew, onChange, onRemove }: ProductLineProps) {
  const { name, price, billing, commission } = product
  // Used in the accessible names of the fields and the remove button, so a line with a blank name
  // still has a label.
  const called = name.trim() || 'this product'
  return (
    <div
      data-tour={isFirst ? 'prices-list' : undefined}
      className={`grid grid-cols-2 items-end gap-2 border-line px-4 py-3 sm:items-center sm:py-1.5 ${isFirst ? '' : 'max-sm:border-t'} ${COLUMNS}`}
    >
      <Labelled label="Name" className="col-span-2 sm:col-span-1">
        <FormInput
          aria-label={`Name of ${called}`}
          autoFocus={isNew}
          maxLength={60}
          placeholder="E.g. Cement, 50 kg bag"
          value={name}
          onChange={typed => onChange({ name: typed })}
        />
      </Labelled>
      <Labelled label="Price">
        <NumberInput
          label={`Price of ${called}`}
          grouped
          prefix="৳"
          placeholder="Price"
          value={price}
          onChange={typed => onChange({ price: typed ?? null })}
        />
      </Labelled>
      <Labelled label="Billed">
        <NativeSelect
          aria-label={`How ${called} is billed`}
          className={`${FORM_ENTRY} max-sm:h-10`}
          value={billing}
          onChange={chosen => onChange({ billing: chosen as Billing })}
        >
          {Object.entries(BILLINGS).map(([id, label]) => (
            <option key={id} value={id}>
              {label}
            </option>
          ))}
        </NativeSelect>
      </Labelled>
      <Labelled label="Commission">
        <NumberInput
          label={`Commission on ${called}`}
          suffix="%"
          max={100}
          placeholder="–"
          value={commission}
          onChange={typed => onChange({ commission: typed ?? null })}
        />
      </Labelled>
      <button
        type="button"
        aria-label={`Remove ${called}`}
        onClick={onRemove}
        className={`${ICON_BUTTON} justify-self-end`}
      >
        <X aria-hidden="true" />
      </button>
    </div>
  )
}

/** On phones the name of its column stands above each field. */
const Labelled = ({
  label,
  className,
  children,
}: {
  /**
   * Hidden from screen readers because the field inside carries its own, more exact label.
   */
  label: string
  className?: string
  children: ReactNode
}) => (
  <div className={className}>
    <span aria-hidden="true" className="mb-1 block text-compact text-muted sm:hidden">
      {label}
    </span>
    {children}
  </div>
)
