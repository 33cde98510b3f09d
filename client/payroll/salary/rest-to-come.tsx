import { NotLoaded } from '../../ui/not-loaded'

interface RestToComeProps {
  error: string
  retry(): void
}

/** Below the first rows of a long list. */
export const RestToCome = (props: RestToComeProps) => (
  <div className="border-line border-t p-4 first:border-t-0">
    <NotLoaded {...props} rows={3} title="The others didn't load" compact />
  </div>
)
