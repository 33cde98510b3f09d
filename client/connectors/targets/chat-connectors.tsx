/*
 * Describes the two chat targets, Slack and Google Chat, as connector entries built from one table
 * of texts. The chat's key runs through it all: it picks the texts, serves as the entry's id and
 * logo, and selects the matching addresses from the overview's chats. The entry counts those
 * addresses for its status line, and its sheet hands the same selection to TargetList, which does
 * the listing, adding and editing.
 */
import { ExternalLink } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ConnectorEntry, ConnectorSheetProps } from '../connector'
import { ConnectorSheet } from '../kit/connector-sheet'
import { TargetList } from './target-list'
import { targetsStatus } from './target-status'

/**
 * Shared as the last step of both chats, because the form to paste into comes right after the
 * steps.
 */
const PASTE = 'Copy the webhook URL, paste it below and pick which alerts go there.'

/**
 * Has to stand above the two exports: chatConnector reads it while the module loads, and a const
 * can't be read before its line has run.
 */
const ALERT_CHANNELS: Record<Chat, ChatFacts> = {
  slack: {
    title: 'Slack alerts',
    blurb: 'Reviews, overdue tasks and other alerts in a Slack channel.',
    keywords: 'chat notifications channel',
    desc: 'Post VexoKX alerts to a Slack channel.',
    placeholder: 'https://hooks.slack.com/services/…',
    steps: [
      <>
        Open{' '}
        <a
          href="https://api.slack.com/apps?new_app=1"
          target="_blank"
          rel="noopener noreferrer"
          className="font-medium text-violet-ink underline-offset-4 hover:underline"
        >
          Slack apps <ExternalLink aria-hidden="true" className="inline size-3.5" />
        </a>
        , create an app <b>From scratch</b> and pick your workspace.
      </>,
      <>
        Under <b>Incoming Webhooks</b> switch it on, press <b>Add New Webhook to Workspace</b> and choose the
        channel.
      </>,
      PASTE,
    ],
  },
  gchat: {
    title: 'Google Chat alerts',
    blurb: 'The same alerts in a Google Chat space.',
    keywords: 'google workspace chat notifications space',
    desc: 'Post VexoKX alerts to a Google Chat space.',
    placeholder: 'https://chat.googleapis.com/v1/spaces/…/messages?key=…',
    steps: [
      <>
        In Google Chat open the space, then its name › <b>Apps and integrations</b> › <b>Webhooks</b>.
      </>,
      <>
        Press <b>Add webhook</b>, call it <b>VexoKX</b> and save.
      </>,
      PASTE,
    ],
  },
}

/**
 * These keys must equal the kind of a stored chat target, since the filters below compare the two
 * directly.
 */
type Chat = 'slack' | 'gchat'
interface ChatFacts extends Pick<ConnectorEntry, 'title' | 'blurb' | 'keywords'> {
  desc: string
  placeholder: string
  steps: ReactNode[]
}

export const slack = chatConnector('slack')
export const googleChat = chatConnector('gchat')

/** A channel that hears what everybody in it may know. */
function chatConnector(chat: Chat): ConnectorEntry {
  const { title, blurb, keywords } = ALERT_CHANNELS[chat]
  return {
    ...{ id: chat, logo: chat, title, blurb, keywords, group: 'Calendars and alerts', module: 'people' },
    // The overview can still be absent here; the empty list then gives the status for not
    // connected.
    status: ({ overview }) => targetsStatus((overview?.chats ?? []).filter(({ kind }) => kind === chat)),
    Sheet: ChannelAlertSheet,
  }
}

function ChannelAlertSheet({ id, open, onClose, overview, onOverview }: ConnectorSheetProps) {
  // The cast holds because chatConnector set the id from a Chat, and only its entries use this
  // sheet.
  const chat = id as Chat
  const { title, desc, steps, placeholder } = ALERT_CHANNELS[chat]
  return (
    <ConnectorSheet open={open} onClose={onClose} title={title} desc={desc} logo={chat} tour="connector.chat">
      <TargetList
        kind={chat}
        targets={overview.chats.filter(({ kind }) => kind === chat)}
        steps={steps}
        placeholder={placeholder}
        overview={overview}
        onOverview={onOverview}
      />
    </ConnectorSheet>
  )
}
