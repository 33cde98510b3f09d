/** Lines of the assistant: paragraphs and bullets with bold words; nothing else is markup. */
export function ExplainedText({ text }: { text: string }) {
  // Blank lines go before the lines are counted, so index 0 is the first line with words, which is
  // set as a heading unless it is a bullet.
  const lines = text.split('\n').filter(line => line.trim())
  return (
    <div className="space-y-1.5 text-compact text-muted">
      {lines.map((line, index) => {
        // White space must follow the mark, so "**Late** orders" and "-5% today" stay paragraphs.
        const bullet = /^\s*[-*•]\s+(.*)$/.exec(line)
        if (!bullet)
          return (
            <p key={index} className={index ? undefined : 'font-medium text-foreground'}>
              {withBold(line.trim())}
            </p>
          )
        return (
          <p key={index} className="flex gap-2">
            <span aria-hidden="true" className="mt-[7px] size-1 shrink-0 rounded-full bg-violet" />
            <span>{withBold(bullet[1] as string)}</span>
          </p>
        )
      })}
    </div>
  )
}

/**
 * Splitting on a pattern with a group puts the captured words at the odd places: "a **b** c" gives
 * "a ", "b", " c". Asterisks without a partner stay as typed.
 */
const withBold = (text: string) =>
  text.split(/\*\*([^*]+)\*\*/).map((part, index) =>
    index % 2 ? (
      <b key={index} className="font-semibold text-foreground">
        {part}
      </b>
    ) : (
      part
    ),
  )
