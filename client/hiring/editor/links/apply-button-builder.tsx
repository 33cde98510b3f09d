/*
 * Lets the user choose the text, style and colour of an apply button, and shows the HTML to copy
 * next to a preview. The choices sit in one button object, from which both the code and the
 * preview are worked out on each render, so they can't drift apart. Without a link there is no
 * code to give, and a prompt to make one takes the place of the builder.
 */
import { useState } from 'react'
import { Button } from '../../../ui/button'
import { CopyField } from '../../../ui/copy-field'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { TipField } from '../../../ui/form/tip-field'
import { mergeClasses } from '../../../ui/merge-classes'
import { ScrollRegion } from '../../../ui/scroll-region'
import { ColourSwatches } from '../../kit/colour-swatches'
import { type ApplyButton, applyButtonHtml, BUTTON_COLOURS, BUTTON_TEXTS, buttonLook } from './apply-button'

interface ApplyButtonBuilderProps {
  /** of the website's link; without one there is nothing to count by */
  url: string | undefined
  /**
   * Called from the prompt that stands in while url is missing; the parent makes the link and
   * passes its url back down.
   */
  onMake(): void
}

export function ApplyButtonBuilder({ url, onMake }: ApplyButtonBuilderProps) {
  // Starts as a filled violet button with the first text. colour holds the hex value, not the
  // name, since it goes straight into the CSS. The cast is there because indexing an array can be
  // typed as possibly undefined.
  const [button, setButton] = useState<ApplyButton>({
    ...{ text: BUTTON_TEXTS[0] as string, colour: BUTTON_COLOURS.Violet, style: 'solid' },
  })
  // This return comes after useState, so the hook order stays the same when url appears and the
  // builder takes over.
  if (!url)
    return (
      <div className="grid justify-items-center gap-3 rounded-lg border border-line-strong border-dashed px-4 py-8 text-center text-muted text-sm">
        Make the Website link first, so website applicants are counted.
        <Button variant="outline" onClick={onMake}>
          Make the Website link
        </Button>
      </div>
    )
  // React prints this string as text, so the user sees the tags themselves. The preview doesn't
  // use it: it draws a span with the same buttonLook, inert and hidden from screen readers, so
  // there is no second button to reach.
  const code = applyButtonHtml(url, button)
  return (
    <div className="grid items-start gap-6 md:grid-cols-2">
      <div className="grid min-w-0 gap-4">
        <TipField label="Button text">
          <ChoicePills<string>
            label="Button text"
            items={BUTTON_TEXTS.map(text => [text, text] as const)}
            value={button.text}
            onChange={text => setButton({ ...button, text })}
          />
        </TipField>
        <TipField label="Style">
          <ChoicePills<ApplyButton['style']>
            label="Style"
            items={[
              ['solid', 'Filled'],
              ['outline', 'Outline'],
            ]}
            value={button.style}
            onChange={style => setButton({ ...button, style })}
          />
        </TipField>
        <ColourSwatches
          colours={BUTTON_COLOURS}
          value={button.colour}
          onChange={colour => setButton({ ...button, colour })}
        />
        <div>
          <p className="mb-1.5 font-medium text-compact">Paste this into your website</p>
          <ScrollRegion aria-label="Button code" className="mb-2 max-h-32 rounded-md bg-surface p-3">
            <code className="break-all text-xs">{code}</code>
          </ScrollRegion>
          <CopyField mono value={code} label="button code" what="Button code" />
        </div>
      </div>
      <figure data-tour="hl-button-preview">
        <figcaption className="mb-1.5 font-medium text-compact">How it looks</figcaption>
        <div aria-hidden="true" inert className="overflow-clip rounded-lg border border-line bg-white">
          <p className="flex items-center gap-1.5 border-black/10 border-b px-3 py-2">
            {[0, 1, 2].map(dot => (
              <span key={dot} className="size-2.5 rounded-full bg-black/15" />
            ))}
            <span className="ml-2 grow truncate rounded-full bg-black/5 px-3 text-black/50 text-xs">
              www.example.com/careers
            </span>
          </p>
          <div className="grid gap-2.5 p-5">
            {['h-3 w-1/2 bg-black/20', 'w-full', 'w-11/12', 'w-3/5'].map(look => (
              <span key={look} className={mergeClasses('h-2 rounded-full bg-black/8', look)} />
            ))}
            <p className="pt-3">
              <span style={buttonLook(button)}>{button.text}</span>
            </p>
          </div>
        </div>
      </figure>
    </div>
  )
}
