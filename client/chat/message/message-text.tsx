import type { ChatPerson } from '../../../model/chat/chat'

export const MessageText = ({
  text,
}: {
  text: string
  mentions: string[]
  people: ChatPerson[]
  me: string
}) => text
