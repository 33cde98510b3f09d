/*
 * Edits one person of the leads team, or adds a new one, keeping the typed fields in local state
 * until they are saved. A save sends all of them in one call and hands the setup that comes back
 * to onSaved; somebody new is then opened by id, while the save of a known person closes the
 * screen. A known person also gets a sign-in card, whose invite and switches go to the server by
 * calls of their own and don't wait for the form's Save.
 */
import { useState } from 'react'
import type { LeadsSetup, LeadsTeamMember } from '../../../model/leads/setup'
import { firstName } from '../../../model/names'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { askToLetIn } from '../../people'
import { useBackLayer } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { TipField } from '../../ui/form/tip-field'
import { useSaving } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import { Tabs } from '../../ui/tabs'
import { toastEmailed } from '../../ui/toast-emailed'
import type { PartProps } from './part-props'
import { SetupCard } from './setup-card'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'

/**
 * The keys serve three ends: they are the tabs' ids, their labels and the access value that is
 * sent. A key added here becomes one more choice, with its text shown under the tabs while it's
 * chosen.
 */
const LEVELS = {
  Manager: 'Sees everything, assigns, changes the setup',
  Assigner: 'Works their own leads and assigns new ones',
  Caller: 'Sees and works only their own leads',
}
type Level = keyof typeof LEVELS

interface TeamPersonEditorProps extends Pick<PartProps, 'setup' | 'onSaved'> {
  /** nobody while somebody new is added */
  member: LeadsTeamMember | undefined
  backTo: string
  /**
   * Called after an add, with the id that the server gave the new person.
   */
  onOpen(id: string): void
  onClose(): void
}

export function TeamPersonEditor({ setup, member, backTo, onSaved, onOpen, onClose }: TeamPersonEditorProps) {
  const { user } = useApp()
  // While somebody is added, member is undefined and this is false, so no access tab is disabled.
  const isSelf = member?.id === user.id
  // Read from member on the first render only; a later change of member doesn't reach these fields
  // unless the editor is mounted anew. Somebody whose access is Off starts at Caller, because
  // LEVELS has no tab for Off.
  const [value, setValue] = useState(() => {
    const { name = '', role = '', email = '', access = 'Caller' } = member ?? {}
    return { name, role, email, access: (access === 'Off' ? 'Caller' : access) as Level }
  })
  // Merges into the newest state, so two changes in a row don't overwrite each other's fields.
  const change = (fields: Partial<typeof value>) => setValue(now => ({ ...now, ...fields }))
  const { busy, error, save } = useSaving()
  useBackLayer(true, onClose)
  // Runs of whitespace become one space and the ends are cut: "  First   Last " is saved as "First
  // Last". The field itself keeps what was typed, so spaces can still be entered while typing.
  const name = value.name.replaceAll(/\s+/g, ' ').trim()

  // The cleaned name comes after the spread so that it replaces the typed one. An id is sent only
  // for a known person; for somebody new, isNew is true and there is no id yet.
  const savePerson = () =>
    save(
      () => rpc('legacy:apiTeamSave', { ...value, name, isNew: !member, ...(member && { id: member.id }) }),
      saved => {
        // Goes before onOpen, since the list looks the added id up in the setup it holds, and that
        // has to be the new one by then.
        onSaved(saved, member ? 'Saved.' : `${name} added. Send them a sign-in invite next.`, true)
        // The answer doesn't say who was added, so the teams are compared. This closure still
        // holds the setup from before the save: with a and b known and a, b and c saved, c is the
        // one.
        const added = saved.team.find(({ id }) => !setup.team.some(known => known.id === id))
        // Opening the new person leads straight to their sign-in card, which the add form lacks.
        // If no new id is found, the editor closes as it does after a change.
        if (!member && added) onOpen(added.id)
        else onClose()
      },
    )
  return (
    <SetupScreen title={member?.name ?? 'Add a person'} back={{ to: backTo, go: onClose }}>
      <SetupForm
        busy={busy}
        error={error}
        label={member ? 'Save' : `Add ${name || 'them'} to the team`}
        onSave={savePerson}
        onCancel={onClose}
      >
        <SetupCard>
          {member ? (
            <p className="text-muted text-sm">{openLeads(member.open)}</p>
          ) : (
            <TipField label="Name" tip="As it should show on leads.">
              <FormInput
                autoFocus
                maxLength={30}
                placeholder="Their full name"
                value={value.name}
                onChange={typed => change({ name: typed })}
              />
            </TipField>
          )}
          <TipField label="Job title" tip="Used in their email and WhatsApp sign-off.">
            <FormInput
              maxLength={40}
              placeholder="E.g. Sales Executive"
              value={value.role}
              onChange={role => change({ role })}
            />
          </TipField>
          <TipField
            label="Work email"
            tip="They sign in with this and a 6-digit code. Their lead alerts go here too."
          >
            <FormInput
              type="email"
              maxLength={80}
              spellCheck={false}
              autoCapitalize="none"
              placeholder="name@example.com"
              value={value.email}
              onChange={email => change({ email })}
            />
          </TipField>
          <div>
            <p className="mb-1.5 font-medium text-compact">Access to Leads</p>
            <Tabs
              role="radiogroup"
              label="Access to Leads"
              value={value.access}
              onChange={access => change({ access: access as Level })}
              tabs={Object.keys(LEVELS).map(id => ({ id, label: id, disabled: isSelf && id !== 'Manager' }))}
            />
            <p className="mt-1.5 text-compact text-muted">
              {isSelf ? 'You can’t remove your own manager access.' : LEVELS[value.access]}
            </p>
          </div>
        </SetupCard>
        {member && <SigningIn member={member} isSelf={isSelf} onSaved={onSaved} />}
      </SetupForm>
    </SetupScreen>
  )
}

/**
 * Zero gets words of its own instead of a counted plural.
 */
const openLeads = (count: number) => (count ? plural(count, 'open lead') : 'No open leads')

interface SigningInProps extends Pick<PartProps, 'onSaved'> {
  member: LeadsTeamMember
  isSelf: boolean
}

/**
 * Works from the saved member, not from what is typed in the form above: a new work email enables
 * the invite only once it has been saved and the member comes back with it.
 */
function SigningIn({ member, isSelf, onSaved }: SigningInProps) {
  const { id, name, email, hasKey, isInvited, open } = member
  const { go } = useApp()
  // Separate from the form's own saving state, so an error here shows in this card. The invite and
  // both switches share it, and while one of them runs the others are disabled.
  const { busy, error, save } = useSaving()
  // True between the first tap on the turn-off link and the answer to the question; nothing has
  // been sent by then.
  const [isAsking, setAsking] = useState(false)
  // People's own switches answer nothing: how the team stands is read after them
  const turn = (method: 'legacy:apiTeamLink' | 'legacy:apiTeamOff', told: string) =>
    save<LeadsSetup>(
      async () => {
        // The order matters: the setup is read only after the switch has finished, and if the
        // switch fails the read is skipped and onSaved isn't called.
        await rpc(method, id)
        return rpc('legacy:apiSetupGet')
      },
      saved => {
        // Closes the question once the switch has worked. After a failure it stays open, so the
        // same button can be tried again.
        setAsking(false)
        onSaved(saved, told, true)
      },
    )
  // What shows depends on the saved state. With a key there is the invite, without one the switch
  // back on. The lower part needs a key and somebody other than the user, and its cases are tried
  // in order: not joined yet, open leads left, the question, the link. With 3 open leads the text
  // asks to hand them over first, and the question can't appear even if isAsking is true.
  return (
    <SetupCard title="Signing in">
      <div className="grid justify-items-start gap-2">
        {hasKey ? (
          <Button
            variant="outline"
            disabled={busy || !email}
            onClick={() =>
              save(
                () => rpc('legacy:apiTeamInvite', id),
                ({ to }) => toastEmailed(`Sign-in invite emailed to ${to}.`),
              )
            }
          >
            {busy && <Spinner />}
            Email them a sign-in invite
          </Button>
        ) : (
          <Button
            variant="outline"
            disabled={busy}
            onClick={async () => {
              // The switch is sent only after the question is answered with yes; otherwise nothing
              // changes.
              if (await askToLetIn(member)) turn('legacy:apiTeamLink', 'Their sign-in is working again.')
            }}
          >
            Turn their sign-in back on
          </Button>
        )}
        <p className="text-compact text-muted">{aboutSigningIn(member)}</p>
        {error && (
          <p role="alert" className="text-bad text-compact">
            {error}
          </p>
        )}
      </div>
      {hasKey && !isSelf && (
        <div className="border-line border-t pt-4 text-sm">
          {isInvited ? (
            <p className="text-muted">
              They haven’t joined yet. To call it off, remove them from{' '}
              <LinkButton onClick={() => go('people.profile', { id })}>their page in People</LinkButton>.
            </p>
          ) : open > 0 ? (
            <p>
              To turn off {name}’s access, give their {plural(open, 'open lead')} to someone else first.
            </p>
          ) : isAsking ? (
            <div className="rounded-md bg-bad-soft p-4">
              <p>
                <strong className="font-semibold">Turn off {firstName(name)}’s access now?</strong> They can’t
                sign in from the next minute. Their history stays.
              </p>
              <div className="mt-3 flex flex-wrap gap-2">
                <Button
                  variant="destructive"
                  disabled={busy}
                  onClick={() => turn('legacy:apiTeamOff', 'Access turned off. They can no longer sign in.')}
                >
                  Turn off access
                </Button>
                <Button variant="outline" autoFocus onClick={() => setAsking(false)}>
                  Keep it
                </Button>
              </div>
            </div>
          ) : (
            <p className="text-muted">
              <LinkButton onClick={() => setAsking(true)}>Turn off their access</LinkButton> They can’t sign
              in any more. Their history stays.
            </p>
          )}
        </div>
      )}
    </SetupCard>
  )
}

/**
 * The missing key is checked first, since an invite is of no use before sign-in is back on,
 * whether or not there is an email.
 */
function aboutSigningIn({ hasKey, email }: LeadsTeamMember) {
  if (!hasKey)
    return 'Their sign-in is switched off right now. This turns it back on; then send them a sign-in invite.'
  return email
    ? `They sign in at VexoKX with ${email} and a 6-digit code we email them. The invite tells them how.`
    : 'Add their work email first, then send the invite.'
}
