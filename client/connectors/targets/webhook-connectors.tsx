/*
 * Makes four connector entries out of one kind of target. They share a single list of webhooks,
 * and toolOfAddress decides from the address hint which entry each belongs to, both for the status
 * and in the sheet. The sheet adds what chats lack: the signing secret, shown above the list when
 * one is made, and a sample of the message.
 */
import { useState } from 'react'
import type { ConnectorEntry, ConnectorSheetProps } from '../connector'
import { CodeBlock } from '../kit/code-block'
import { ConnectorSheet } from '../kit/connector-sheet'
import { SheetSection } from '../kit/sheet-section'
import { SigningSecret } from './signing-secret'
import { TargetList } from './target-list'
import { targetsStatus, toolOfAddress, type WebhookTool } from './target-status'
import { WEBHOOK_TOOLS } from './webhook-tools'

export const zapier = webhookConnector('zapier')
export const make = webhookConnector('make')
export const n8n = webhookConnector('n8n')
export const webhook = webhookConnector('webhook')

/** One card for each tool that people know; all of them get the same messages. */
function webhookConnector(tool: WebhookTool): ConnectorEntry {
  const { title, blurb, keywords } = WEBHOOK_TOOLS[tool]
  return {
    ...{ id: tool, logo: tool, title, blurb, keywords, group: 'Send data out', module: 'people' },
    status: ({ overview }) =>
      targetsStatus((overview?.webhooks ?? []).filter(({ urlHint }) => toolOfAddress(urlHint) === tool)),
    Sheet: WebhookSheet,
  }
}

function WebhookSheet({ id, open, onClose, ...sheet }: ConnectorSheetProps) {
  // The entry's id is the tool it was built with, which makes the cast hold.
  const tool = id as WebhookTool
  const { title, blurb } = WEBHOOK_TOOLS[tool]
  return (
    <ConnectorSheet
      open={open}
      onClose={onClose}
      title={title}
      desc={blurb}
      logo={tool}
      tour="connector.webhook"
    >
      <Webhooks tool={tool} {...sheet} />
    </ConnectorSheet>
  )
}

interface WebhooksProps extends Pick<ConnectorSheetProps, 'overview' | 'onOverview'> {
  tool: WebhookTool
}

function Webhooks({ tool, overview, onOverview }: WebhooksProps) {
  const { steps, placeholder } = WEBHOOK_TOOLS[tool]
  // Filled by a save that brings a secret or by the card's menu, and kept only in this component,
  // so it is gone once that unmounts.
  const [secret, showSecret] = useState('')
  // Say a make.com address is connected from the Zapier sheet: toolOfAddress gives 'make', and the
  // filter alone would hide it right after saving. Its id kept here leaves it in the list until
  // this component unmounts, though its status counts on the other card.
  const [savedHere, setSavedHere] = useState('')
  // what was just connected stays in sight, whichever tool it leads to
  const targets = overview.webhooks.filter(
    ({ id, urlHint }) => toolOfAddress(urlHint) === tool || id === savedHere,
  )
  return (
    <>
      {secret && <SigningSecret value={secret} />}
      <TargetList
        kind="webhook"
        targets={targets}
        steps={steps}
        placeholder={placeholder}
        overview={overview}
        onOverview={onOverview}
        onSecret={showSecret}
        onSaved={({ saved, secret: made }) => {
          setSavedHere(saved)
          if (made) showSecret(made)
        }}
      />
      <SheetSection
        title="What gets sent"
        tour="tg-payload"
        info="Sent within a minute of each event. If your side doesn't answer with a 2xx, VexoKX tries again after 1 min, 5 min, 30 min and 2 hours."
      >
        <CodeBlock label="An example of what gets sent">{SAMPLE}</CodeBlock>
      </SheetSection>
    </>
  )
}

/**
 * Placed below its use, which is fine because it is read only when Webhooks renders, after the
 * module has loaded.
 */
const SAMPLE = `{
  "id": "evt_…", "event": "person.invited",
  "created_at": "2026-10-23T08:15:00.000Z",
  "company": { "id": "…", "name": "…" },
  "data": { "name": "Rahima Khatun", "email": "…", … }
}`
