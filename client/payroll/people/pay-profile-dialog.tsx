/*
 * A side sheet for viewing and editing one person's pay profile. Edits go through change into the
 * shared profile edits and come back as the profile prop, so the fields, the total and the notes
 * follow what is typed. The stored profile is looked up separately, to tell what an edit would
 * alter. Nothing typed in these fields is sent until Save passes this person's edits on;
 * discarding drops them.
 */
import { useState } from 'react'
import { monthLater, monthYear, todayBd } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { isMasked } from '../../../model/payroll/salary-line'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { DialogFor } from '../../ui/dialog-for'
import { ChoicePills } from '../../ui/form/choice-pills'
import { InfoPopover } from '../../ui/form/info-popover'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { openCertificate, openPaySlip } from '../documents/open-pay-docs'
import { CostDepartmentEditor } from '../run/cost-department-editor'
import { RevealNumbers } from '../run/reveal-numbers'
import { useSalaryPage } from '../salary/salary-store'
import { usePayProfiles } from './pay-profiles'
import { PersonEtdsFiles } from './person-etds-files'
import { changeProfile, dropEdits, useProfiles, usualTotal, type WorkingProfile } from './profile-edits'
import { BankFields, DetailFields, PayFields, SheetHeading, TaxFields } from './profile-fields'
import { replacedPay } from './replaced-pay'
import { PROFILE_TOUR } from './tours'
import { useSaveProfiles } from './use-save-profiles'

interface PayProfileDialogProps {
  profile: WorkingProfile | undefined
  /**
   * An empty text means that nothing is wrong, and then no badge is shown.
   */
  problemOf(profile: WorkingProfile): string
  onClose(): void
}

/** All about one person's pay. */
export const PayProfileDialog = ({ profile, ...props }: PayProfileDialogProps) => (
  <DialogFor value={profile}>
    {(shown, open) => <Profile key={shown.key} {...props} profile={shown} open={open} />}
  </DialogFor>
)

/**
 * Mounted under the profile's key, so another person starts with fresh state and no revealed
 * numbers are carried over. While a save runs, the fieldset and the footer buttons are disabled,
 * so these fields can't change under it.
 */
function Profile({
  profile,
  open,
  problemOf,
  onClose,
}: PayProfileDialogProps & { profile: WorkingProfile; open: boolean }) {
  const { month, answer } = useSalaryPage()
  const { emps } = usePayProfiles()
  const { changed } = useProfiles()
  const { busy, save } = useSaveProfiles()
  const { id, name, designation, staffId, status, etds } = profile
  // As stored, without the edits in profile. It is undefined for a new person and until the
  // profiles are loaded, and the notes that compare the two stay away then.
  const saved = emps?.find(one => one.id === id)
  const replaced = saved && replacedPay(saved, profile.amounts)
  // Any other total counts, a lower one too: 20000 stored and 18000 typed is true. A stored total
  // of 0 is left out, as there was no earlier pay to differ from. Moving an amount from one part
  // to another with the same total isn't one either.
  const isRaise = saved && saved.total > 0 && saved.total !== usualTotal(profile)
  // This person's unsaved edits only, as a list because saving and dropping take one. Edits to
  // other people stay as they are, and an empty list disables Save.
  const own = changed.filter(({ key }) => key === profile.key)
  // Built on profile and not on shown, so a number that was merely revealed doesn't slip into the
  // edits with the next change to another field. An edit of amounts also notes in seen the amounts
  // it started from; other edits leave seen as it was.
  const change = (part: Partial<WorkingProfile>) =>
    changeProfile({ ...profile, ...part, ...(part.amounts && { seen: profile.from?.amounts }) })
  const problem = problemOf(profile)
  // The revealed TIN and account, kept in this component alone. They replace masked values only:
  // if somebody types a new TIN and then reveals the numbers, the typed TIN stays, while a masked
  // account still gives way.
  const [numbers, setNumbers] = useState<{ tin: string; account: string }>()
  // showing a number changes nothing: only what is still hidden gives way to it
  const shown = {
    ...profile,
    ...(numbers && isMasked(profile.tin) && { tin: numbers.tin }),
    ...(numbers && isMasked(profile.account) && { account: numbers.account }),
  }
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      wide
      tour={PROFILE_TOUR}
      head={
        <div className="mb-2.5 flex flex-wrap gap-2">
          {status === 'Left' ? <Badge>Left</Badge> : <Badge tone="good">Works here</Badge>}
          {etds ? <Badge tone="good">In eTDS</Badge> : <Badge tone="warn">Not in eTDS yet</Badge>}
          {problem && <Badge tone="bad">{problem}</Badge>}
        </div>
      }
      title={name.trim() || 'New person'}
      desc={[designation, staffId || id].filter(Boolean).join(' · ') || 'Not saved yet'}
      footer={
        <div className="flex w-full items-center justify-end gap-3">
          <span className="mr-auto text-muted text-sm">
            {own.length ? 'Unsaved changes.' : 'All changes saved.'}
          </span>
          {own.length > 0 && (
            <Button
              variant="ghost"
              disabled={busy}
              onClick={() => {
                // Without its edit a new person has nothing left to show, so the sheet closes.
                // Somebody with an id keeps it open.
                dropEdits(own)
                if (!id) onClose()
              }}
            >
              {id ? 'Discard' : 'Remove'}
            </Button>
          )}
          <Button
            disabled={busy || !own.length}
            onClick={async () => {
              // a new one gets its number, and another place in the list
              if ((await save(own, `Saved ${name.trim() || 'the profile'}.`)) && !id) onClose()
            }}
          >
            {busy ? 'Saving…' : 'Save'}
          </Button>
        </div>
      }
    >
      <fieldset disabled={busy} className="min-w-0 pt-5">
        {id ? <Documents id={id} name={name} tin={profile.tin} /> : <NewPersonNote />}
        <DetailFields profile={shown} onChange={change} />
        <RevealNumbers person={shown} onShown={setNumbers} />
        <PayFields profile={profile} onChange={change} />
        <p className="mt-3 text-sm">
          Usual monthly total <b className="num font-semibold">{formatTaka(usualTotal(profile))}</b>
        </p>
        {replaced && (
          <p className="mt-1 text-compact text-muted">
            This takes the place of what was decided for later: {replaced}. Any letter that promises other pay
            is withdrawn.
          </p>
        )}
        {isRaise && <StillOwed id={saved.id} />}
        {answer?.from && isRaise && (
          <p className="mt-1 text-compact text-warn">
            {monthYear(month)} isn't saved yet, so it takes this pay too. Save its sheet first if this only
            starts later.
          </p>
        )}
        <BankFields profile={shown} onChange={change} />
        <TaxFields profile={profile} onChange={change} />
        <div className="mt-4 flex items-center gap-2 text-sm">
          <Checkbox
            id={`${profile.key}-etds`}
            checked={etds}
            onCheckedChange={on => change({ etds: on === true })}
          />
          <label htmlFor={`${profile.key}-etds`}>Added in eTDS › Manage Employee with this TIN</label>
          <InfoPopover label="Why this matters">
            eTDS only accepts salary for people added there, including people with no TDS.
          </InfoPopover>
        </div>
        {saved && (
          <>
            <SheetHeading info="Where this person's pay is costed in the accounts. Empty follows their first department in People. Approved months keep the departments they were approved with.">
              Cost department
            </SheetHeading>
            <CostDepartmentEditor profile={saved} depts={answer?.depts ?? []} />
          </>
        )}
        <SheetHeading>Employment</SheetHeading>
        <div data-tour="pr-status">
          <ChoicePills
            label="Status"
            value={status}
            onChange={next => change({ status: next })}
            items={[
              ['Active', 'Works here'],
              ['Left', 'Left'],
            ]}
          />
        </div>
        {saved?.reach === 'app' && (
          <p className="mt-3 text-compact text-muted">
            In the app as {saved.name}: requests (like asking for their PSR) go to them there.
          </p>
        )}
      </fieldset>
    </PanelSheet>
  )
}

/** For months that are over, another usual pay changes nothing. */
function StillOwed({ id }: { id: string }) {
  // Mounted only while the usual total differs from the stored one, so opening a profile doesn't
  // ask for this by itself. It is read by id, not by amount: typing on from 18000 to 18500 asks
  // for nothing more. Nothing shows until the answer is there, or where nothing is owed.
  const { data } = useLoaded(() => rpc('payroll.profiles.get', id), [id])
  if (!data?.owed) return null
  return (
    <p className="mt-1 text-compact text-muted">
      Earlier months stay as decided, so the next sheet settles them too: {data.owed}. If that was a mistake,
      remove it from their grade history.
    </p>
  )
}

const NewPersonNote = () => (
  <p className="mb-5 text-muted text-sm">
    Save this person first. Their pay slips, certificate and eTDS files appear here once they are saved.
  </p>
)

/**
 * Shown only for a person with an id, since the slip, the certificate and the eTDS files are all
 * asked for by it. The TIN handed on is the one in the edits, which may still be masked, not the
 * revealed one.
 */
function Documents({ id, name, tin }: { id: string; name: string; tin: string }) {
  const { go } = useApp()
  // The certificate opens on the month before the current one: on any day in March that is
  // February.
  const lastMonth = monthLater(todayBd(), -1)
  return (
    <>
      <div data-tour="pr-docs" className="mb-5 flex flex-wrap gap-2">
        <Button variant="outline" onClick={() => openPaySlip({ id, name })}>
          Pay slip
        </Button>
        <Button variant="outline" onClick={() => openCertificate({ id, name, month: lastMonth })}>
          Salary certificate
        </Button>
      </div>
      <div data-tour="pr-etds">
        <SheetHeading>eTDS files</SheetHeading>
        <PersonEtdsFiles
          id={id}
          tin={tin}
          onMonth={month => go('compliance.salary', { view: 'month', m: month })}
        />
      </div>
    </>
  )
}
