/*
 * Describes the website form as a connector and lets an admin word it, switch it on and share it.
 * The sheet edits a copy of the saved form in its own state; nothing typed reaches the service
 * until a button in the footer saves it. Each answer from the service goes to that copy and to
 * onForm, which tells the parent. Saving and making a new link share one busy marker, so neither
 * can be started from its button while the other runs.
 */
import { ExternalLink, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { WebsiteForm } from '../../../model/leads/intake'
import { follow } from '../../core/open-file'
import { ask } from '../../ui/ask'
import { useTypingSaved } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { useStep } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import {
  type ConnectorEntry,
  type ConnectorSheetProps,
  connected,
  NOT_CONNECTED,
  unknownStatus,
} from '../connector'
import { websiteFormApi } from '../connectors-api'
import { CheckRow } from '../kit/check-row'
import { CodeBlock } from '../kit/code-block'
import { ConnectorSheet } from '../kit/connector-sheet'
import { CopyBox } from '../kit/copy-box'
import { CopyTextButton } from '../kit/copy-text-button'
import { NotKnownYet } from '../kit/not-known-yet'
import { SheetSection } from '../kit/sheet-section'
import { StepList } from '../kit/step-list'

export const websiteForm: ConnectorEntry = {
  id: 'webform',
  group: 'Get leads in',
  title: 'Website form',
  blurb: 'A ready-made enquiry form for your website or Facebook page. Enquiries become leads.',
  logo: 'inbound',
  module: 'leads',
  keywords: 'website form enquiry contact embed iframe wordpress wix',
  // A form that exists but is switched off counts as not connected, even when its wording was
  // saved.
  status(known) {
    if (!known.form) return unknownStatus(known, 'form')
    return known.form.on ? connected('Live · taking enquiries') : NOT_CONNECTED
  },
  // The real sheet is mounted only once the form is known, because it takes its starting state
  // from it.
  Sheet: props =>
    props.known.form ? (
      <WebsiteFormSheet {...props} form={props.known.form} />
    ) : (
      <ConnectorSheet open={props.open} onClose={props.onClose} title="Website form" logo="inbound">
        <NotKnownYet known={props.known} part="form" />
      </ConnectorSheet>
    ),
}

const DESCRIPTION = 'A ready-made form for your website or Facebook page. Each enquiry becomes a lead.'

type WebsiteFormSheetProps = Pick<ConnectorSheetProps, 'open' | 'onClose' | 'onForm'> & { form: WebsiteForm }

function WebsiteFormSheet({ open, onClose, onForm, form: saved }: WebsiteFormSheetProps) {
  // useState reads the saved form on the first render only, so a later change of the prop doesn't
  // overwrite what is being typed.
  const [form, setForm] = useState(saved)
  const { busy, step } = useStep()
  const change = (changed: Partial<WebsiteForm>) => setForm({ ...form, ...changed })
  // The service's answer replaces the typed form, so the fields show what was really stored.
  const take = (answer: WebsiteForm) => {
    setForm(answer)
    onForm(answer)
  }

  // Sends the whole form with the changes on top, so switching on also saves wording that was
  // typed but not saved. The changes go straight into the request because state set just before
  // would not be in this render's form yet. Without changes, the form keeps its current on or off.
  const save = (changed: Partial<WebsiteForm> = {}) =>
    step('save', async () => {
      const answer = await websiteFormApi.save({ ...form, ...changed })
      take(answer)
      toast.success(answer.on ? 'Your form is live.' : 'Saved. The form is switched off.')
    })
  // Asks first, since links already handed out stop working; on a "no" nothing is sent.
  const makeLink = async () => {
    const isMeant = await ask({
      title: 'Make a new link?',
      body: 'The old link, and any copies embedded on your website, stop working.',
      confirm: 'Make a new link',
      tone: 'warn',
    })
    if (!isMeant) return
    await step('reset', async () => {
      // Only the link is taken from the answer, so wording that is still being typed survives.
      const { url } = await websiteFormApi.reset()
      // The two calls start from different forms. The sheet keeps its unsaved typing and gets the
      // new link, while the parent gets the last saved form with that link. Handing the parent the
      // typed form would pass off unsaved wording as saved.
      setForm({ ...form, url })
      onForm({ ...saved, url })
      toast.success('New link made. Update it on your website.')
    })
  }
  return (
    <ConnectorSheet
      open={open}
      onClose={onClose}
      title="Website form"
      desc={DESCRIPTION}
      logo="inbound"
      tour="connector.webform"
      footer={<FormSwitch isOn={form.on} busy={busy} save={save} />}
    >
      <SheetSection title="What visitors see" tour="wf-words">
        <div className="grid grid-cols-1 gap-4">
          <Field label="Heading">
            <FormInput maxLength={80} value={form.title} onChange={title => change({ title })} />
          </Field>
          <Field label="One line under it">
            <FormInput maxLength={240} value={form.intro} onChange={intro => change({ intro })} />
          </Field>
          <Field label="After they send it">
            <FormInput maxLength={200} value={form.thanks} onChange={thanks => change({ thanks })} />
          </Field>
          <Field label="Shown in Leads as" hint="How these leads are labelled in Leads.">
            <FormInput maxLength={60} value={form.source} onChange={source => change({ source })} />
          </Field>
          <div className="overflow-clip rounded-md border border-line">
            <CheckRow
              label="Ask for their business name"
              checked={form.business}
              onChange={business => change({ business })}
            />
          </div>
        </div>
      </SheetSection>
      <SheetSection title="Share it" tour="wf-share" aside={!form.on && 'Switch the form on first'}>
        <CopyBox
          label="Link"
          value={form.url}
          hint="Put it in your Facebook page's button, your WhatsApp profile or an email signature."
        />
        <div className="mt-3 flex flex-wrap gap-2">
          <Button variant="outline" size="sm" onClick={() => follow(form.url, { target: '_blank' })}>
            <ExternalLink />
            Open the form
          </Button>
          <Button variant="ghost" size="sm" disabled={Boolean(busy)} onClick={makeLink}>
            {busy === 'reset' ? <Spinner /> : <RefreshCw />}
            New link
          </Button>
        </div>
      </SheetSection>
      <SheetSection
        title="Put it on your website"
        tour="wf-embed"
        aside={<CopyTextButton text={embedCode(form)} />}
      >
        <StepList
          items={[
            'Copy the code below.',
            'Paste it into your website where the form should appear (an HTML or embed block in WordPress, Wix, Shopify or any site builder).',
            'Send yourself a test enquiry: it shows up in Leads within seconds.',
          ]}
        />
        <div className="mt-4">
          <CodeBlock label="The code for your website">{embedCode(form)}</CodeBlock>
        </div>
      </SheetSection>
    </ConnectorSheet>
  )
}

/**
 * What the footer needs from the sheet, which owns the form and the saving.
 */
interface FormSwitchProps {
  isOn: boolean
  /**
   * Name of the running step, 'save' or 'reset', and empty when none runs. Either one disables
   * both buttons, but only 'save' shows the spinner here.
   */
  busy: string
  /** answers whether it was saved */
  save(changed?: Partial<WebsiteForm>): Promise<boolean>
}

/**
 * The two buttons differ only in what they add to the save: one sends the form as it is, the other
 * also flips its switch.
 */
function FormSwitch({ isOn, busy, save }: FormSwitchProps) {
  const typingIsSaved = useTypingSaved()
  // The buttons call this from a small function of their own; given to onClick directly, it would
  // receive the click event as the changes to save.
  const press = async (changed?: Partial<WebsiteForm>) => {
    // The typing is reported as saved only after a save that worked. After a failure it still
    // counts as unsaved.
    if (await save(changed)) typingIsSaved()
  }
  return (
    <div data-tour="wf-switch" className="flex items-center justify-end gap-2">
      <Button variant="ghost" disabled={Boolean(busy)} onClick={() => press()}>
        Save wording
      </Button>
      <Button
        variant={isOn ? 'outline' : 'default'}
        disabled={Boolean(busy)}
        onClick={() => press({ on: !isOn })}
      >
        {busy === 'save' && <Spinner />}
        {isOn ? 'Switch off' : 'Switch on'}
      </Button>
    </div>
  )
}

/**
 * Builds the code that an owner pastes into a website. Quotes in the title are escaped, as the
 * title stands inside a quoted attribute: in Get a "free" quote, the first quote would end it
 * after "Get a ". The sheet passes the form being edited, so the code follows the heading while it
 * is typed, before it is saved.
 */
export const embedCode = ({ url, title }: Pick<WebsiteForm, 'url' | 'title'>) =>
  `<iframe src="${url}" title="${title.replaceAll('"', '&quot;')}" style="width:100%;max-width:520px;height:640px;border:0" loading="lazy"></iframe>`
