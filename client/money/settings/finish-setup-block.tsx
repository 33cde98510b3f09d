/*
 * Shows how far the setup of the books has come as a list of done and open points, and lets a user
 * act on them. The rows are worked out from the setup passed in, so no progress is stored here.
 * One state value names the open dialog: the buttons set it, and the sheets and the finish form
 * clear it through one shared close function. Finishing sends the first-period answer to the
 * service, and the form stays disabled until that answer is yes or no.
 */
import { Check, Circle } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import type { SetupState } from '../../../model/money/setup'
import { formatMoney } from '../../../model/money-text'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { PageLink } from '../../ui/page-link'
import { TitledCard } from '../../ui/titled-card'
import { useMoneyRights } from '../kit/money-section'
import { AddPlaceSheet } from '../places/add-place-sheet'
import { OpeningBalancesSheet } from '../setup/opening-balances-sheet'

/**
 * One value for the four dialogs means two can't be open at once; undefined means none is.
 */
type Dialog = 'place' | 'opening' | 'confirm' | 'finish'

/** What is left before the dates are final. */
export function FinishSetupBlock({ setup }: { setup: SetupState }) {
  const { owner, finance } = useMoneyRights()
  const [dialog, setDialog] = useState<Dialog>()
  const close = () => setDialog(undefined)
  const { state, opening, starts_at_zero, places, rebases, first_year } = setup
  // Any state other than 'setup' is shown as final, which takes away adding accounts and finishing
  // but leaves the opening balances button in place.
  const isOpen = state === 'setup'
  // A null statement_to leaves the account out of the statements row. Another falsy value keeps it
  // there, where it prints as 'none' and leaves the row undone.
  const withStatements = places.filter(({ statement_to }) => statement_to !== null)
  // Gives a falsy value instead of a button to a user without finance rights, so the row has no
  // action. It doesn't look at isOpen: a row that must lose its button after setup checks that
  // itself, as the accounts row does.
  const open = (which: Dialog, label: string) =>
    finance && (
      <Button size="sm" variant="outline" onClick={() => setDialog(which)}>
        {label}
      </Button>
    )
  // Open points inform the user but don't hold back the Finish setup button. The opening balances
  // button reads 'Enter' while nothing is entered, 'Add more' during setup and 'Correct'
  // afterwards. The last row is marked done even without changes, since it asks nothing of the
  // user.
  return (
    <div data-tour="money-finish">
      <TitledCard title={isOpen ? translate('setup.finish') : 'Dates are final'}>
        <ul className="grid grid-cols-1 gap-3">
          <Row done={first_year !== 'not_sure'}>
            Did the board set a different first financial period?{' '}
            {first_year === 'not_sure'
              ? 'You said "Not sure". Answer Yes or No when you tap Finish setup.'
              : first_year === 'yes'
                ? 'Yes'
                : 'No'}
          </Row>
          <Row done={places.length > 0} action={isOpen && open('place', translate('places.add'))}>
            {places.length ? `Accounts: ${places.map(({ name }) => name).join(' · ')}` : 'No accounts yet'}
          </Row>
          {withStatements.length > 0 && (
            <Row
              done={withStatements.every(({ statement_to }) => statement_to)}
              action={<PageLink page="money.places">{translate('places.title')}</PageLink>}
            >
              Every account has a statement up to its latest checked month{' '}
              <span className="text-muted">
                (
                {withStatements
                  .map(
                    ({ name, statement_to }) => `${name}: ${statement_to ? shortDate(statement_to) : 'none'}`,
                  )
                  .join(' · ')}
                )
              </span>
            </Row>
          )}
          <Row
            done={opening !== null || starts_at_zero}
            action={open('opening', !opening ? 'Enter' : isOpen ? 'Add more' : 'Correct')}
          >
            {opening ? (
              <>
                Opening balances entered ·{' '}
                <PageLink page="money.entry" params={{ id: opening.id }}>
                  {opening.no}
                </PageLink>
              </>
            ) : starts_at_zero ? (
              'Opening balances: none, the books start at zero'
            ) : (
              'Opening balances: not entered yet (you can add them later)'
            )}
          </Row>
          {opening && opening.to_confirm_p > 0 && (
            <Row done={false} action={open('confirm', 'Say where')}>
              {formatMoney(opening.to_confirm_p, { decimals: 0 })} of the opening balances: not said yet where
              it came from
            </Row>
          )}
          <Row done>
            {rebases.length
              ? `Dates changed: ${rebases.map(({ at, reason }) => `${shortDate(at)} (${reason})`).join('; ')}`
              : "Dates haven't been changed"}
          </Row>
        </ul>
        {isOpen &&
          (owner ? (
            <Button className="mt-4" onClick={() => setDialog('finish')}>
              {translate('setup.finish')}
            </Button>
          ) : (
            <p className="mt-4 text-muted text-sm">Only an owner taps Finish setup.</p>
          ))}
      </TitledCard>
      <AddPlaceSheet open={dialog === 'place'} onClose={close} />
      <OpeningBalancesSheet open={dialog === 'opening'} onClose={close} />
      <OpeningBalancesSheet confirms open={dialog === 'confirm'} onClose={close} />
      <FormModal
        open={dialog === 'finish'}
        onClose={close}
        title={translate('setup.finish')}
        desc="From now on these dates can't change. Mistakes after this are corrected with normal entries."
      >
        <FinishForm setup={setup} onClose={close} />
      </FormModal>
    </div>
  )
}

/**
 * The done flag changes just the icon and its label for screen readers. The row can wrap, so on a
 * narrow screen the action moves under the text.
 */
const Row = ({ done, action, children }: { done: boolean; action?: ReactNode; children: ReactNode }) => (
  <li className="flex flex-wrap items-center gap-3 text-sm">
    {done ? (
      <Check className="size-4 shrink-0 text-good" aria-label="Done" />
    ) : (
      <Circle className="size-4 shrink-0 text-faint" aria-label="To do" />
    )}
    <span className="min-w-0 grow basis-60">{children}</span>
    {action}
  </li>
)

function FinishForm({ setup, onClose }: { setup: SetupState; onClose(): void }) {
  // A stored 'not_sure' becomes undefined, so the form opens without an answer and the user has to
  // choose. A stored 'yes' or 'no' is taken over and can still be changed.
  const [firstYear, setFirstYear] = useState(setup.first_year === 'not_sure' ? undefined : setup.first_year)
  const saving = useSaving()
  // The fallback to 'no' satisfies the types: while firstYear is undefined the form is disabled.
  // The cast on the pills likewise hides undefined from the compiler.
  return (
    <DialogForm
      {...saving}
      label={translate('setup.finish')}
      disabled={!firstYear}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.setup.finish', firstYear ?? 'no'),
          () => {
            toast.success('Setup finished: the dates are final')
            onClose()
          },
        )
      }
    >
      <p className="text-sm">
        Your books start on {shortDate(setup.books_from)}. Your first financial year ends{' '}
        {shortDate(setup.first_to)}.
      </p>
      <div>
        <p className="mb-2 font-medium text-sm">{translate('setup.firstPeriod')}</p>
        <ChoicePills
          label="A first period of its own"
          items={[
            ['yes', 'Yes'],
            ['no', 'No'],
          ]}
          value={firstYear as 'yes' | 'no'}
          onChange={setFirstYear}
        />
      </div>
    </DialogForm>
  )
}
