/*
 * Tells how to add the server to one AI app. Grok gets a notice and Gemini a component of its own,
 * since it needs credentials; the other three share one layout of address, numbered steps and an
 * optional extra, filled from a table of guides.
 */
import type { ReactNode } from 'react'
import type { AiAppId } from '../../../model/ai-apps/ai-apps'
import { copyText } from '../../ui/copy-field'
import { LinkButton } from '../../ui/form/link-button'
import { GeminiCredentials } from './gemini-credentials'
import { ServerAddress } from './server-address'
import { Steps } from './steps'

interface AppSetupStepsProps {
  app: AiAppId
  /** the address that apps connect to */
  url: string
  /**
   * Matters for Gemini alone, where an owner can make the credentials.
   */
  isOwner: boolean
}

/** What to do in an app so that it finds VexoKX. */
export function AppSetupSteps({ app, url, isOwner }: AppSetupStepsProps) {
  if (app === 'grok')
    return (
      <p className="max-w-md text-sm">
        xAI hasn't published Grok's sign-in details yet. We'll switch it on as soon as they do.
      </p>
    )
  if (app === 'gemini') return <GeminiCredentials url={url} isOwner={isOwner} />
  // The two returns above narrow the type of app to the three keys of the table. Another app must
  // get either a guide or a return of its own, or this doesn't compile.
  const { steps, below } = GUIDES[app]
  return (
    <>
      <ServerAddress url={url} />
      <Steps steps={steps} />
      {below?.(url)}
    </>
  )
}

interface Guide {
  steps: ReactNode[]
  /**
   * Drawn under the steps. It is a function because the table is built once, before the address is
   * known.
   */
  below?(url: string): ReactNode
}

const GUIDES: Record<'claude' | 'chatgpt' | 'perplexity', Guide> = {
  claude: {
    steps: [
      <>
        In Claude: <b>Settings › Connectors › Add custom connector</b>
      </>,
      'Paste the address above',
      'Connect, and sign in to VexoKX',
    ],
    // The address goes into the command as it stands, so what is copied can be run without
    // editing.
    below: url => (
      <p className="mt-4 text-sm">
        <LinkButton
          onClick={() =>
            void copyText(`claude mcp add --transport http vexokx ${url}`, 'Claude Code command')
          }
        >
          Copy the Claude Code command
        </LinkButton>
      </p>
    ),
  },
  chatgpt: {
    steps: [
      <>
        In ChatGPT: <b>Settings › Apps › Advanced settings</b>, turn on <b>Developer mode</b>, then{' '}
        <b>Create app</b>
      </>,
      <>
        Paste the address above, with <b>OAuth</b>
      </>,
      'Create, and sign in to VexoKX',
    ],
    below: () => <p className="mt-4 text-compact text-muted">Paid ChatGPT plans.</p>,
  },
  perplexity: {
    steps: [
      <>
        In Perplexity: <b>Connectors › Add custom › MCP connector › Remote</b>
      </>,
      <>
        Paste the address above, with <b>OAuth</b>
      </>,
      'Add, and sign in to VexoKX',
    ],
  },
}
