import type { ChatChannel, ChatPerson } from '../../../model/chat/chat'
import { OutsideText } from '../../ui/outside-text'
import { channelTitle } from '../data/titles'

interface ConversationTitleProps {
  channel: ChatChannel
  people: ChatPerson[]
}

/** What a conversation is called: channels are named by people. */
export const ConversationTitle = ({ channel, people }: ConversationTitleProps) =>
  channel.kind === 'dm' ? channelTitle(channel, people) : <OutsideText>{channel.name}</OutsideText>
