/*
 * Holds the wording for the four webhook targets: the title, blurb and search keywords of a
 * connector, an example address for the input, and the setup steps. It is plain data and sends
 * nothing itself. Whoever has a `WebhookTool` looks its entry up by that key. Steps are plain
 * strings, or fragments where labels are set in bold.
 */
import type { ReactNode } from 'react'
import type { ConnectorEntry } from '../connector'
import type { WebhookTool } from './target-status'

/**
 * Title, blurb and keywords take their types from `ConnectorEntry`, so a change of these there
 * surfaces here when types are checked.
 */
interface ToolFacts extends Pick<ConnectorEntry, 'title' | 'blurb' | 'keywords'> {
  placeholder: string
  /**
   * Shown in order, since the address has to be pasted before a test can go to it. The fragments
   * carry no key, so a list that maps over them must key its own wrapper.
   */
  steps: ReactNode[]
}

const AUTOMATION = 'automation workflow webhook events'

/**
 * The `Record` makes the compiler ask for exactly one entry per `WebhookTool`: a new tool without
 * its texts doesn't build.
 */
export const WEBHOOK_TOOLS: Record<WebhookTool, ToolFacts> = {
  zapier: {
    title: 'Zapier',
    blurb: 'Start a Zap whenever something happens in VexoKX.',
    keywords: AUTOMATION,
    placeholder: 'https://hooks.zapier.com/hooks/catch/…',
    steps: [
      <>
        In Zapier, make a new Zap. For the trigger choose <b>Webhooks by Zapier</b> › <b>Catch Hook</b>.
      </>,
      'Copy the webhook URL Zapier shows, paste it below and pick the events.',
      <>
        Press <b>Send test</b> here, then <b>Test trigger</b> in Zapier.
      </>,
    ],
  },
  make: {
    title: 'Make',
    blurb: 'Run a Make scenario whenever something happens in VexoKX.',
    keywords: AUTOMATION,
    placeholder: 'https://hook.eu2.make.com/…',
    steps: [
      <>
        In Make, add the <b>Webhooks</b> › <b>Custom webhook</b> module and press <b>Add</b>.
      </>,
      'Copy the address Make gives you, paste it below and pick the events.',
      <>
        Press <b>Send test</b> here so Make learns what the data looks like.
      </>,
    ],
  },
  n8n: {
    title: 'n8n',
    blurb: 'Trigger an n8n workflow whenever something happens in VexoKX.',
    keywords: AUTOMATION,
    placeholder: 'https://your-workspace.app.n8n.cloud/webhook/…',
    steps: [
      <>
        In n8n, add a <b>Webhook</b> node, set the method to <b>POST</b> and copy its <b>Production URL</b>.
      </>,
      'Paste it below and pick the events.',
      <>
        Activate the workflow, then press <b>Send test</b> here.
      </>,
    ],
  },
  webhook: {
    title: 'Webhooks',
    blurb: "Send events to any address you choose, signed so your server knows it's really VexoKX.",
    keywords: 'api http json developer signed hmac events',
    placeholder: 'https://your-server.com/vexokx-events',
    steps: [
      "Paste the https address that should receive VexoKX's events.",
      'Pick which events to send.',
      'Press Send test. Your server gets a JSON message signed with your secret.',
    ],
  },
}
