/*
 * Adds code blocks, quotes, pictures, code marks and links to the shared document rules, and
 * checks an unknown value against them: a sentence names the fault, undefined means it can be
 * kept.
 */
import { documentRules, faultIn, isShort, isWhole, oneOf } from './document-rules'
import { isLinkAddress, isPictureSource, PICTURE_PLACES } from './rich-doc'

export const RICH_RULES = documentRules({
  blocks: {
    blockquote: { holds: 'blocks' },
    codeBlock: { holds: ['text'], attrs: { language: isShort } },
    image: { attrs: { src: isPictureSource, alt: isShort, align: oneOf(...PICTURE_PLACES), width: isWhole } },
  },
  inline: {},
  marks: { code: {}, link: { href: isLinkAddress } },
})

export const checkRichDoc = (doc: unknown) => faultIn(doc, RICH_RULES)
