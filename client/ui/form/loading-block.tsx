import { Loading } from '../loading'

export function LoadingBlock({ label = 'Loading' }: { label?: string }) {
  return <Loading label={label.replace(/…$/, '')} className="min-h-[38vh]" />
}
