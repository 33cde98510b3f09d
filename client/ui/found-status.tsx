interface FoundStatusProps {
  typed: string
  /** nothing while it is looked for */
  count: number | undefined
  /** there are more than are shown */
  more?: boolean
}

/** Tells those who can't see a list what a search left of it. */
export const FoundStatus = ({ typed, count, more = false }: FoundStatusProps) => (
  <p role="status" className="sr-only">
    {typed.trim() && count !== undefined && `${count || 'Nothing'}${more ? ' or more' : ''} found`}
  </p>
)
