import { type ComponentProps, useMemo } from 'react'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { richDocToHtml, textToHtml } from '../../../model/rich/rich-doc-html'
import { RICH_DOC_CSS } from './rich-doc-css'

interface RichTextProps extends Omit<ComponentProps<'div'>, 'children'> {
  doc?: RichDoc | null | undefined
  /** stands in where a record holds no document yet */
  text?: string | undefined
}

/** A formatted text to read. */
export function RichText({ doc, text = '', className = '', ...rest }: RichTextProps) {
  const html = useMemo(() => (doc ? richDocToHtml(doc) : textToHtml(text)), [doc, text])
  return (
    <>
      <RichStyles />
      <div
        {...rest}
        data-vexo-outside=""
        className={`rd ${className}`}
        // biome-ignore lint/security/noDangerouslySetInnerHtml: both write only elements of their own and escape the rest
        dangerouslySetInnerHTML={{ __html: html }}
      />
    </>
  )
}

/** Stands in the page once, however many texts it shows. */
export const RichStyles = () => (
  <style href="rich-doc" precedence="default">
    {RICH_DOC_CSS}
  </style>
)
