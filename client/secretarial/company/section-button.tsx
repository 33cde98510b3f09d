import { Button } from '../../ui/button'

/** What a section lets people add; at the end of its heading, whose text is muted. */
export const SectionButton = ({ onClick, children }: { onClick(): void; children: string }) => (
  <Button variant="outline" className="text-foreground" onClick={onClick}>
    {children}
  </Button>
)
