/*
 * Lists the obligations that tasks are made from, grouped by how often they repeat, and lets the
 * user filter, add, edit, switch off or delete them. Rules come from the shared boot; adding and
 * editing open an overlay, while the switch goes through the compliance store and deletion through
 * a confirmed request. Whether a rule can be deleted depends on its number and on the tasks that
 * point to it, so tasks and rules are read together here.
 */
import { Ellipsis, Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { DUE_FREQUENCIES, type DueFrequency, dueRuleWords } from '../../../model/compliance/due-code'
import type { ComplianceRule, RuleDraft } from '../../../model/compliance/rule'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { mergeClasses } from '../../ui/merge-classes'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { complianceStore } from '../data/compliance-store'
import { saved, saveOr } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { GroupHeading } from '../kit/group-heading'
import { emptyTask } from '../overlays/overlay'

/**
 * The order of the keys in DUE_FREQUENCIES is the order of the groups and of the filter options.
 */
const FREQUENCIES = Object.keys(DUE_FREQUENCIES) as DueFrequency[]

/** The obligations that every task is made from. */
export function FilingRulesPage({ back }: { back: ReactNode }) {
  const { boot, setOverlay } = useCompliance()
  const { rules, cats } = boot
  const [shown, setShown] = useState('all')
  // Frequencies without rules get no heading, whatever the filter says. They stay in the filter
  // with a count of 0, and picking one leaves the list empty.
  const groups = FREQUENCIES.map(rep => ({ rep, theirs: rules.filter(rule => rule.rep === rep) })).filter(
    ({ rep, theirs }) => theirs.length > 0 && (shown === 'all' || shown === rep),
  )
  return (
    <Page width="read">
      <div className="mb-2 -ml-3">{back}</div>
      <PageHeader
        title="Filing rules"
        desc="The rules every task is made from. Edit one and future tasks follow."
        primary={{
          icon: Plus,
          label: 'Add an obligation',
          tour: 'lib-add',
          // The overlay is the same one that a click on a row opens, but here it receives a draft
          // that has no id yet. The category is the first known one, or empty text when there are
          // none.
          onClick: () => setOverlay({ kind: 'rule', rule: newRule(cats[0] ?? '') }),
        }}
      />
      <div data-tour="lib-filter">
        <FilterPicker
          label="Repeats"
          value={shown}
          onChange={setShown}
          options={[
            { id: 'all', label: 'All', n: rules.length },
            ...FREQUENCIES.map(rep => ({
              id: rep,
              label: rep,
              n: rules.filter(rule => rule.rep === rep).length,
            })),
          ]}
        />
      </div>
      {groups.map(({ rep, theirs }, place) => (
        <section key={rep} className="mt-6">
          <GroupHeading title={rep} count={theirs.length} />
          <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
            {theirs.map((rule, at) => (
              <RuleRow key={rule.id} rule={rule} isFirst={!place && !at} />
            ))}
          </ul>
        </section>
      ))}
    </Page>
  )
}

/**
 * One rule with its edit button, switch and, where allowed, a menu to delete it. isFirst holds
 * just for the first rule of the first group shown, so the tour finds one target instead of one
 * per row.
 */
function RuleRow({ rule, isFirst }: { rule: ComplianceRule; isFirst: boolean }) {
  const { boot, nameOf, setOverlay } = useCompliance()
  const { id, t, cat, rep, on, owner, ns } = rule
  // Such a rule follows an event, not the calendar, so its tasks are added by hand, and just while
  // it is switched on. The new task copies the title and owner and carries the rule's id as rid,
  // which is what ties it to the rule.
  const isEvent = rep === 'When it happens'
  // Decides on the delete menu together with the id: the number after its first three characters
  // must be above FIRST_OWN. 501 gets the menu and 500 does not. Text that is no number gives NaN,
  // which is never greater, so the menu stays away.
  const wasUsed = boot.tasks.some(({ rid }) => rid === id)
  // Parts that are empty or false are filtered out before joining, so a rule with no steps or no
  // named owner leaves no stray dot. With ns at 2 the third part reads "2 steps".
  const about = [dueRuleWords(rule), cat, ns > 0 && plural(ns, 'step'), nameOf(owner)]
  return (
    <li
      data-tour={isFirst ? 'lib-row' : undefined}
      className="flex items-center gap-3 pr-4 transition-colors has-[>button:hover]:bg-hover"
    >
      <button
        type="button"
        onClick={() => setOverlay({ kind: 'rule', rule })}
        className="no-hit min-w-0 grow px-4 py-3 text-left"
      >
        <span className={mergeClasses('block font-medium text-sm', !on && 'text-muted')}>{t}</span>
        <span className="block text-compact text-muted">{about.filter(Boolean).join(' · ')}</span>
      </button>
      {isEvent && on && (
        <Button
          size="sm"
          variant="outline"
          onClick={() => setOverlay({ kind: 'add', task: { ...emptyTask(cat), rid: id, t, owner } })}
        >
          Add task
        </Button>
      )}
      {!wasUsed && Number(id.slice(3)) > FIRST_OWN && <RuleMenu rule={rule} />}
      <span data-tour={isFirst ? 'lib-toggle' : undefined}>
        <ToggleSwitch label={`${t} applies`} on={on} onChange={() => void switchRule(rule)} />
      </span>
    </li>
  )
}

/** Those of the library below it can only be switched off. */
const FIRST_OWN = 500

/**
 * Here "on" is the state before the click. The opposite is therefore stored and sent, and the
 * message for a true "on" is the one about switching off.
 */
async function switchRule({ id, on }: ComplianceRule) {
  // The store gets two things: how the new rules follow from the current ones, and the request to
  // send. The rules are copied by map and spread, not altered in place, so other readers of the
  // old list are not changed under their hands. The other rules keep their identity.
  const save = () =>
    complianceStore.save(
      ({ rules }) => ({ rules: rules.map(rule => (rule.id === id ? { ...rule, on: !on } : rule)) }),
      () => rpc('legacy:apiKxRuleToggle', id, !on),
    )
  // The success message depends on the outcome, so a failed save doesn't also claim that the rule
  // was switched.
  if (await saveOr('Not saved', save))
    toast.success(
      on
        ? 'Switched off. Its future tasks are marked not needed.'
        : 'Switched on. New periods get tasks again. Tasks already marked not needed stay that way: reopen any you need.',
    )
}

/**
 * The menu asks first and deletes after the user agrees. The dialog is rendered beside the menu,
 * not inside its content, so it doesn't vanish when the menu closes.
 */
function RuleMenu({ rule: { id, t } }: { rule: ComplianceRule }) {
  const { ask, dialog } = useConfirmDelete()
  const confirm = () =>
    ask({
      title: `Delete “${t}”?`,
      body: 'Use this for an obligation added by mistake. It has made no tasks, so nothing else changes.',
      kept: "One that has made tasks can't be deleted: switch it off instead, and its history stays.",
      action: 'Delete obligation',
      // Passed as a function, so nothing is sent when the question is merely opened.
      run: () => saved(rpc('legacy:apiKxRuleDelete', id)),
      onDone: () => toast.success('Obligation deleted.'),
    })
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="ghost" size="icon" aria-label={`More for ${t}`}>
            <Ellipsis />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem className="text-bad" onSelect={confirm}>
            Delete (added by mistake)
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      {dialog}
    </>
  )
}

/**
 * The starting point for an added obligation: switched on, with title, authority and owner left
 * blank. rep and rule are set as a pair, 'Yearly' with 'Y 06-30', so a new default for one needs a
 * look at the other. remind is a single text with commas, not a list of numbers.
 */
const newRule = (cat: string): RuleDraft => ({
  t: '',
  cat,
  auth: '',
  rep: 'Yearly',
  rule: 'Y 06-30',
  opens: '',
  shift: 'Next working day',
  remind: '7, 3, 1, 0',
  owner: '',
  law: '',
  miss: '',
  on: true,
})
