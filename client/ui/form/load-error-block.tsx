import { ErrorState } from '../states'

export const LoadErrorBlock = ({ error, retry }: { error: string; retry(): void }) => (
  <ErrorState error={error} retry={retry} />
)
