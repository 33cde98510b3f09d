/*
 * Shows the people who are paid, with search, a bar that saves changes, and ways to add, paste or
 * open a profile. Saved profiles and the edits typed here arrive already merged from
 * `useProfiles`; problems and repeated names are worked out over that whole list, and the search
 * then narrows only what is drawn. Rows open a dialog by `key`, whose edits come back through the
 * same shared store. A menu entry can also turn the open month's pay into the usual pay, which
 * works on freshly read data instead of the list on the screen.
 */
import { Ellipsis, Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { periodText } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { plainName } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { usualSum } from '../../../model/payroll/graded-pay'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { tinForSave } from '../../../model/payroll/salary-line'
import { plural } from '../../../model/words'
import { errorOrRetry } from '../../core/error-texts'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { Loading } from '../../ui/loading'
import { mergeClasses } from '../../ui/merge-classes'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { SearchInput } from '../../ui/search-input'
import { ErrorState } from '../../ui/states'
import { VirtualList } from '../../ui/virtual-list'
import { usualPay } from '../salary/line/usual-pay'
import { RestToCome } from '../salary/rest-to-come'
import { allLines, openMonth, useSalaryPage } from '../salary/salary-store'
import { foundBy, repeatedNames, repeatedTins } from '../salary/sheet-figures'
import { AddPersonSheet } from './add-person-sheet'
import { PasteProfilesSheet } from './paste-profiles-sheet'
import { PayProfileDialog } from './pay-profile-dialog'
import { readProfiles, showProfiles, usePayProfiles } from './pay-profiles'
import { profileProblem, useProfiles, usualTotal, type WorkingProfile, workingProfile } from './profile-edits'
import { askToReplace, replacedPay } from './replaced-pay'
import { useSaveProfiles } from './use-save-profiles'

interface SalaryPeopleViewProps {
  back: ReactNode
  /** whose profile opens at once */
  person: string | undefined
}

/** Everybody who is paid: their usual month, and what the tax office needs to know. */
export function SalaryPeopleView({ back, person }: SalaryPeopleViewProps) {
  // The salary page supplies the open month, which the menu entry below copies from; the list
  // itself comes from the profiles.
  const salary = useSalaryPage()
  const { month, answer } = salary
  // `emps` can hold the first part of the people while `isWhole` is still false. Until it is true
  // the header shows no totals, and the sheets for adding and pasting stay shut.
  const { emps, isWhole, error } = usePayProfiles()
  const { profiles, changed } = useProfiles()
  const { busy, save } = useSaveProfiles()
  // Holds a `key`. For a saved profile that equals its number, so `person` can be used as it
  // comes; somebody new has a key but no number yet. It is read as the starting value only, on the
  // first render.
  const [opened, setOpened] = useState(person)
  const [typed, setTyped] = useState('')
  // One state for both sheets, so they can't be open together.
  const [overlay, setOverlay] = useState<'add' | 'paste'>()
  const close = () => setOverlay(undefined)
  // Stands after the hooks, which must run in the same order on each render. An error that comes
  // once both are there doesn't replace the page.
  if (!answer || !emps)
    return (
      <Page>
        {back}
        {salary.error || error ? (
          <ErrorState
            error={salary.error || error}
            retry={() => {
              showProfiles()
              // A month that did load is left as it is; only the missing half is fetched again.
              if (!answer) void openMonth(month)
            }}
          />
        ) : (
          <Loading label="Loading salaries" />
        )}
      </Page>
    )
  // Built from all profiles, not from those found, so that a TIN shared with somebody whom the
  // search hides still shows as a problem.
  const repeated = repeatedTins(profiles)
  // Unchanged profiles count too: one of them with a problem keeps the save button disabled, even
  // if the edits themselves are fine.
  const problems = profiles.filter(profile => profileProblem(profile, repeated)).length
  const namesakes = repeatedNames(profiles)
  const found = foundBy(profiles, typed)
  // Only for the header. The sum uses the merged profiles, so it moves with edits that aren't
  // saved yet.
  const working = profiles.filter(({ status }) => status !== 'Left')

  // Runs in a fixed order: read, collect, ask, save, read again. The question has to come before
  // the save, and the last read has to come after it, to see whose pay the service left different
  // from what was sent.
  async function saveMonthAsUsual() {
    // This `profiles` hides the outer one on purpose of scope: it holds the saved profiles, so
    // edits still waiting on the screen don't slip into this save.
    const [all, profiles] = await Promise.all([allLines(), readProfiles()])
    const paid = new Map(all.map(line => [line.id, line]))
    // People without a line in the month, or whose line gives no usual pay, are left out and keep
    // what they have. For the others only `amounts` changes; `workingProfile` brings the rest,
    // with the revision that was read.
    const usual = profiles.flatMap(profile => {
      const line = paid.get(profile.id)
      const amounts = line && usualPay(line)
      return amounts ? { ...workingProfile(profile), amounts } : []
    })
    if (!usual.length) return void toast('Save the month first.')
    const next = new Map(usual.map(({ id, amounts }) => [id, amounts]))
    // Somebody who isn't in `next` is compared with their own amounts, which gives '' and drops
    // them. So this keeps just those whose total changes and who have other pay decided for later.
    const replaced = profiles.filter(profile => replacedPay(profile, next.get(profile.id) ?? profile.amounts))
    const people = plural(replaced.length, 'person', 'people')
    // With nobody to replace, no question is asked. A "no" ends it here, before anything was sent.
    if (replaced.length && !(await askToReplace(`Other pay was decided for ${people} from a later day on.`)))
      return
    const done = `Usual pay set from ${periodText(month)} for ${plural(usual.length, 'person', 'people')}.`
    // Without a successful save there is nothing to compare, and the note about pay that stayed
    // would be wrong.
    if (!(await save(usual, done))) return
    // a month from before a raise doesn't undo it
    const kept = (await readProfiles()).filter(
      ({ id, amounts }) => usualSum(next.get(id) ?? amounts) !== usualSum(amounts),
    )
    // If 40,000 was sent for somebody and the second read says 46,200, they are counted here.
    if (kept.length)
      toast(`Of them, ${plural(kept.length, 'person had', 'people had')} other pay since, which stays.`)
  }
  return (
    <Page>
      {back}
      <PageHeader
        title="People"
        desc={
          isWhole
            ? `${working.length} working · ${formatTaka(sumOf(working, usualTotal))} a month`
            : 'Loading…'
        }
        primary={{ icon: Plus, label: 'Add someone', tour: 'ppl-add', onClick: () => setOverlay('add') }}
        actions={
          <DropdownMenu>
            <DropdownMenuTrigger asChild>
              <Button
                data-tour="ppl-more"
                variant="ghost"
                size="icon"
                aria-label="Paste from Excel or copy a month"
              >
                <Ellipsis />
              </Button>
            </DropdownMenuTrigger>
            <DropdownMenuContent align="end">
              <DropdownMenuItem onSelect={() => setOverlay('paste')}>Paste from Excel</DropdownMenuItem>
              {answer.saved && salary.lines.length > 0 && (
                <DropdownMenuItem
                  onSelect={() => void saveMonthAsUsual().catch(error => toast.error(errorOrRetry(error)))}
                >
                  Use {periodText(month)} as everyone's usual pay
                </DropdownMenuItem>
              )}
            </DropdownMenuContent>
          </DropdownMenu>
        }
      />
      {profiles.length > 8 && (
        <SearchInput
          className="mb-3 w-full sm:w-56"
          aria-label="Find a person"
          placeholder="Find by name or TIN"
          value={typed}
          onChange={setTyped}
        />
      )}
      <div data-tour="ppl-list" className="overflow-clip rounded-lg border border-line bg-card">
        {found.length ? (
          <VirtualList
            items={found}
            keyOf={({ key }) => key}
            estimate={64}
            divided
            animate={false}
            render={profile => (
              <ProfileRow
                profile={profile}
                saved={emps.find(({ id }) => id === profile.id)}
                problem={profileProblem(profile, repeated)}
                hasNamesake={namesakes.has(plainName(profile.name))}
                onClick={() => setOpened(profile.key)}
              />
            )}
          />
        ) : (
          isWhole && (
            <p className="px-4 py-6 text-center text-muted text-sm">
              {typed ? 'No one matches.' : 'No one yet. Add people one by one, or paste them from Excel.'}
            </p>
          )
        )}
        {!isWhole && <RestToCome error={error} retry={showProfiles} />}
      </div>
      {(changed.length > 0 || problems > 0) && (
        <div
          data-tour="ppl-save"
          className="vkx-foot-bar sticky bottom-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))] z-10 mt-6 flex items-center gap-3 rounded-lg border border-line bg-card py-2.5 pr-2.5 pl-4 shadow-float"
        >
          <p role="status" className={mergeClasses('mr-auto text-sm', problems > 0 && 'text-bad')}>
            {problems > 0
              ? `${plural(problems, 'profile needs', 'profiles need')} fixing first (marked in red).`
              : 'Unsaved changes.'}
          </p>
          <Button disabled={busy || !changed.length || problems > 0} onClick={() => save(changed)}>
            {busy ? 'Saving…' : 'Save profiles'}
          </Button>
        </div>
      )}
      <PayProfileDialog
        profile={profiles.find(({ key }) => key === opened)}
        problemOf={profile => profileProblem(profile, repeated)}
        onClose={() => setOpened(undefined)}
      />
      <AddPersonSheet
        open={isWhole && overlay === 'add'}
        onAdded={key => {
          // The sheet closes before the new profile opens, so the dialog doesn't come up beneath
          // it. The key is used because a new person has no number to be found by.
          close()
          setOpened(key)
        }}
        onClose={close}
      />
      <PasteProfilesSheet open={isWhole && overlay === 'paste'} onClose={close} />
    </Page>
  )
}

interface ProfileRowProps {
  profile: WorkingProfile
  /**
   * As the service has it, without the edits; undefined for somebody new, whose empty number
   * matches nobody.
   */
  saved: PayProfile | undefined
  /**
   * Empty when the profile can be saved.
   */
  problem: string
  hasNamesake: boolean
  onClick(): void
}

/**
 * One line of the list: the name and total come from the edited profile, while departments and
 * decided pay come from the saved one.
 */
function ProfileRow({ profile, saved, problem, hasNamesake, onClick }: ProfileRowProps) {
  const { id, staffId, name, tin, status, etds, designation, amounts } = profile
  // Read from `saved` because a working profile has no `dept`: `keptOf` takes it off.
  const depts = saved?.dept.alloc.map(({ name }) => name) ?? []
  // Compares the saved pay with the typed pay, so the row warns of what would be replaced before
  // anybody saves.
  const replaced = saved && replacedPay(saved, amounts)
  // A problem takes the place of all other remarks. Otherwise empty parts are dropped before the
  // dots go in, so a missing designation leaves no stray " · ".
  const about = problem ? (
    <span className="text-bad"> · {problem}</span>
  ) : (
    [
      status === 'Left' ? 'left' : etds ? designation : 'not in eTDS yet',
      ...depts,
      replaced && `replaces ${replaced}`,
    ]
      .filter(Boolean)
      .map(part => ` · ${part}`)
      .join('')
  )
  return (
    <button
      type="button"
      onClick={onClick}
      className="no-hit flex w-full items-center gap-4 px-4 py-3 text-left transition-colors hover:bg-hover"
    >
      <span className="min-w-0 grow">
        <span className={mergeClasses('block font-medium text-sm', status === 'Left' && 'text-muted')}>
          {name.trim() || 'New person'}
        </span>
        <span className="block text-compact text-muted">
          {hasNamesake && id && `${staffId || id} · `}
          {tin.trim() ? `TIN ${tinForSave(tin)}` : 'No TIN yet'}
          {about}
        </span>
      </span>
      <span className="num shrink-0 text-sm">{formatTaka(usualTotal(profile))}</span>
    </button>
  )
}
