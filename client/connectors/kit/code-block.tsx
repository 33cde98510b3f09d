import { ScrollRegion } from '../../ui/scroll-region'

interface CodeBlockProps {
  /** what it shows, for whoever hears the page */
  label: string
  children: string
}

export const CodeBlock = ({ label, children }: CodeBlockProps) => (
  <ScrollRegion aria-label={label} className="rounded-md border border-line bg-surface p-3">
    <pre className="font-mono text-xs leading-relaxed">{children}</pre>
  </ScrollRegion>
)
