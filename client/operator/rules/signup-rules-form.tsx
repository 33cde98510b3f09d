/*
 * Edits who may sign up: the mode, two block lists and one allow list. The overview fills the
 * local state once, each list as text with one entry per line, and nothing leaves the form until
 * the button at the bottom is pressed. That button sends the mode and the three lists together,
 * then reloads the overview. The mode picker and its explanation read the same table, so they
 * can't drift apart.
 */
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import type { OpsOverview, SignupMode } from '../../../model/operator/methods'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import type { useStep } from '../../ui/form/use-saving'
import { TextArea } from '../../ui/input'
import { Card, Section } from '../../ui/layout'
import { Reveal } from '../../ui/motion'
import { Spinner } from '../../ui/spinner'
import { Tabs } from '../../ui/tabs'
import { SIGNUP_MODES } from '../sign-up-modes'

interface SignupRulesFormProps {
  overview: OpsOverview
  /**
   * Awaited inside the save step, so the button stays disabled until the fresh overview has
   * arrived.
   */
  reload(): Promise<unknown>
  /** shared with the banner: one of them is saved at a time */
  saving: ReturnType<typeof useStep>
  /** stands between who may sign up and who may not */
  children: ReactNode
}

export function SignupRulesForm({ overview, reload, saving, children }: SignupRulesFormProps) {
  const { signupMode, signupEnv, rules, disposable } = overview
  // The picked mode, not the saved one: it drives the tabs and the line below them at once, but
  // counts for nobody until it is saved.
  const [mode, setMode] = useState<SignupMode>(signupMode)
  // A text area edits one string, so each list is joined with line breaks: ['a.example',
  // 'b.example'] shows as two lines, and an empty list as an empty field.
  const [typed, setTyped] = useState({
    blockedDomains: rules.blockedDomains.join('\n'),
    blockedEmails: rules.blockedEmails.join('\n'),
    allowDomains: rules.allowDomains.join('\n'),
  })
  // Props that the three text areas share, looked up by list name. The names double as the field
  // names of the save call, so renaming one here changes what is sent.
  const entry = (key: keyof typeof typed) => ({
    value: typed[key],
    spellCheck: false,
    rows: 5,
    className: 'font-mono text-compact',
    // Replaces one list and copies the other two, as setTyped swaps the whole object. Without the
    // spread, typing in one field would drop the others.
    onChange: (event: { target: { value: string } }) => setTyped({ ...typed, [key]: event.target.value }),
  })
  // Sends all of the form at once, so an edit in one section goes along with a change made in
  // another. If the call throws, neither the toast nor the reload runs.
  const save = () =>
    saving.step('rules', async () => {
      // The lists go out as the raw text, with line breaks and any blank lines in it. Nothing is
      // split or trimmed on this side.
      await rpc('ops.signup.save', { mode, ...typed })
      toast.success(`Saved. Sign-up is ${SIGNUP_MODES[mode].label.toLowerCase()} from now on.`)
      await reload()
    })
  // The children stand between the mode and the block lists. The spinner shows only when the
  // running step is 'rules', while any running step disables the button, including the banner's.
  return (
    <>
      <Section
        title="Who can sign up"
        info={`Until this is saved once, the server's ALLOW_SIGNUP setting decides (it says ${signupEnv ? 'open' : 'closed'}). After that, this page decides. No redeploy needed.`}
      >
        <Card className="p-4">
          <div className="max-w-120">
            <Tabs
              id="ops-mode"
              role="radiogroup"
              label="Sign-up"
              stretch
              tabs={Object.entries(SIGNUP_MODES).map(([id, { label }]) => ({ id, label }))}
              value={mode}
              onChange={id => setMode(id as SignupMode)}
            />
          </div>
          <p className="mt-3 text-compact text-muted">{SIGNUP_MODES[mode].line}</p>
        </Card>
      </Section>
      {children}
      <Section title="Blocked from signing up" aside="One per line">
        <Card className="grid grid-cols-1 gap-4 p-4 md:grid-cols-2">
          <Field label="Blocked domains" hint="Their subdomains are blocked too.">
            <TextArea {...entry('blockedDomains')} placeholder={'spam.example\nfake.example'} />
          </Field>
          <Field label="Blocked emails" hint="For one person, without blocking their whole email service.">
            <TextArea {...entry('blockedEmails')} placeholder="someone@gmail.com" />
          </Field>
          <p className="text-compact text-muted md:col-span-2">
            Temporary email services are always blocked: {disposable.toLocaleString('en-IN')} of them, such as
            Mailinator, YOPmail and 10 Minute Mail.
          </p>
        </Card>
      </Section>
      <Section
        title="Only these domains"
        info="Leave it empty to let anyone sign up. With domains here, only emails at them (or their subdomains) can sign up, for example during a private launch. A domain listed here gets through even if it's a temporary email service."
      >
        <Card className="p-4">
          <Field label="Allowed domains">
            <TextArea {...entry('allowDomains')} placeholder="Empty: everyone can sign up" />
          </Field>
          <Reveal show={Boolean(typed.allowDomains.trim())}>
            <p className="mt-2 text-compact text-warn">Only emails at these domains can sign up.</p>
          </Reveal>
        </Card>
        <div className="mt-4 flex justify-end">
          <Button disabled={Boolean(saving.busy)} onClick={save}>
            {saving.busy === 'rules' && <Spinner />}
            Save sign-up rules
          </Button>
        </div>
      </Section>
    </>
  )
}
