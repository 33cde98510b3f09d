import type { Ask } from '../../kernel/outside/ask-service'
import { numberAt, textAt } from '../../kernel/outside/loose'
import { META_VERSION, metaFaultIn } from '../../kernel/outside/meta'

export const WHATSAPP = {
  name: 'WhatsApp',
  address: `https://graph.facebook.com/${META_VERSION}`,
  headers: (key: string) => ({ authorization: `Bearer ${key}` }),
  faultIn: (answer: unknown) => WHY[numberAt(answer, 'error.code')] ?? metaFaultIn(answer),
}

/** They told WhatsApp that they want no more of it. */
export const NO_MORE_MARKETING = 'this person takes no more marketing messages'

const WHY: Record<number, string> = {
  190: 'the access token no longer works. Paste a new one in Setup.',
  131026: 'this number can’t get messages there',
  131042: 'Meta asks for a payment method first',
  131049: 'Meta holds back marketing messages to this person for now',
  131050: NO_MORE_MARKETING,
  132000: 'the template has another number of blanks',
  132001: 'there is no approved template of this name and language',
  132015: 'the template is paused at Meta',
  132016: 'the template is switched off at Meta',
  133010: 'the number isn’t registered there yet',
}

/** Sends the approved template with its blanks filled; answers how WhatsApp calls the message. */
export async function sendTemplate(ask: Ask, config: Record<string, string>, to: string, values: string[]) {
  const { phoneNumberId = '', template = '', language = '' } = config
  const answer = await ask(`/${encodeURIComponent(phoneNumberId)}/messages`, {
    ...{ messaging_product: 'whatsapp', recipient_type: 'individual', to, type: 'template' },
    template: {
      ...{ name: template, language: { code: language || 'en' } },
      ...(values.length && {
        components: [
          { type: 'body', parameters: values.map(value => ({ type: 'text', text: oneLine(value) })) },
        ],
      }),
    },
  })
  return textAt((answer as { messages?: unknown[] }).messages?.[0], 'id')
}

/** A blank holds neither line breaks nor more than a few spaces, and never nothing. */
const oneLine = (text: string) => text.replaceAll(/\s+/g, ' ').trim() || '-'
