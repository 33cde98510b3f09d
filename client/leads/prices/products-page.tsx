/*
 * Shows the price list, VAT and days off on one page, to be edited by owners and read by others.
 * One editor sits at the top: its prices are the unsaved draft if there is one, else the saved
 * settings, and each section changes the same draft through editor.change. The save bar then sends
 * or drops that draft as a whole, so the sections have no saving of their own.
 */
import { toast } from 'sonner'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { NumberInput } from '../../ui/form/number-input'
import { InfoTip } from '../../ui/info-tip'
import { Card, Row, Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Spinner } from '../../ui/spinner'
import { useFocusHeir } from '../../ui/use-focus-heir'
import { DaysOff } from './days-off'
import { OtherRates } from './other-rates'
import { ProductLines } from './product-lines'
import { ProductsToRead } from './products-to-read'
import { type PricesEditor, usePricesEditor } from './use-prices-editor'
import './tour'

/** What the company sells, and for how much. Owners change it, everybody else reads it. */
export function ProductsPage() {
  const { role, allows } = useApp()
  // Decides between the editable list and the read-only one, disables the VAT and day fields for
  // others, and keeps the save bar from them.
  const isOwner = role === 'owner'
  const editor = usePricesEditor()
  const { prices, error, reload } = editor
  // Covers loading as well as failure, since prices is undefined in both. Below this point prices
  // can be used without checks.
  if (!prices)
    return (
      <Page width="read">
        <NotLoaded title="Prices didn't load" label="Loading" error={error} retry={reload} />
      </Page>
    )
  // The scheme notes mount for owners who may open schemes, so the rates aren't asked for on
  // behalf of anybody else. An emptied VAT field counts as 0. The save bar also stays while busy,
  // so it doesn't vanish in the middle of a save.
  return (
    <Page width="read">
      <PageHeader
        title="Products and prices"
        desc={
          isOwner
            ? 'What you sell, before VAT. Past sales keep their price.'
            : 'What the company sells, before VAT.'
        }
      />
      <Section title="What you sell" aside={`Before ${prices.vatRate}% VAT`}>
        {isOwner ? (
          <ProductLines products={prices.products} onChange={products => editor.change({ products })} />
        ) : (
          <ProductsToRead products={prices.products} />
        )}
        {isOwner && allows('incentives.scheme') && <OtherRates products={prices.products} />}
      </Section>
      <Incentives />
      <Section title="Tax">
        <Card tour="prices-vat">
          <Row>
            <span className="flex min-w-0 grow items-center gap-1 text-sm">
              VAT added at checkout
              <InfoTip>
                Prices, revenue and commission all use the price before VAT. Leave it at 0 if you don’t add
                VAT.
              </InfoTip>
            </span>
            <NumberInput
              label="VAT added at checkout"
              suffix="%"
              emptyAs={0}
              max={100}
              width={96}
              disabled={!isOwner}
              value={prices.vatRate}
              onChange={vatRate => editor.change({ vatRate: vatRate ?? 0 })}
            />
          </Row>
        </Card>
      </Section>
      <DaysOff
        offDays={prices.offDays}
        savedOffDays={editor.saved?.offDays ?? []}
        disabled={!isOwner}
        onChange={offDays => editor.change({ offDays })}
      />
      {isOwner && (editor.isDirty || editor.busy) && <SaveBar editor={editor} />}
    </Page>
  )
}

/** Where schemes and targets are made, once the company has them. */
function Incentives() {
  const { allows, go } = useApp()
  // The whole section goes, heading included, when the company or user has no access to that page.
  if (!allows('incentives.home')) return null
  return (
    <Section title="Bonuses and targets">
      <Card tour="prices-incentives">
        <Row onClick={() => go('incentives.home')}>
          <span className="min-w-0 grow">
            <span className="block font-medium text-sm">Set in Incentives</span>
            <span className="block text-compact text-muted">
              Commission schemes, targets, cancellations and bonuses.
            </span>
          </span>
          <span className="shrink-0 text-compact text-violet-ink">Open Incentives →</span>
        </Row>
      </Card>
    </Section>
  )
}

/**
 * Both buttons are disabled during a save, so it can't be sent twice or undone halfway. The
 * success message waits for a truthy result; save gives false when a product lacks a name, after
 * showing its own message.
 */
function SaveBar({ editor: { busy, isDirty, undo, save } }: { editor: PricesEditor }) {
  const bar = useFocusHeir<HTMLDivElement>()
  return (
    <div
      ref={bar}
      data-tour="prices-save"
      className="vkx-foot-bar sticky bottom-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))] z-10 flex items-center gap-3 rounded-lg border border-line bg-card p-3 shadow-float"
    >
      <span className="grow text-compact text-muted">Unsaved changes</span>
      <Button variant="ghost" disabled={busy || !isDirty} onClick={undo}>
        Undo
      </Button>
      <Button
        disabled={busy || !isDirty}
        onClick={async () => (await save()) && toast.success('Products and prices saved.')}
      >
        {busy && <Spinner />}
        Save
      </Button>
    </div>
  )
}
