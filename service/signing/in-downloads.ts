import type { ShownInDownload } from '../kernel/module'
import type { Rec } from '../kernel/store/kind'
import { SignRequests, type StoredRequest } from './sign-requests'

/** Whoever issued a paper signed it before it went out to the others: their signature stays behind, as does the seal. */
export const shownInDownload: ShownInDownload = () => ({
  [SignRequests.name]: ({ paper, ...request }: Rec<StoredRequest>) => ({
    ...request,
    paper: JSON.parse(JSON.stringify(paper, (_name, value) => (isPicture(value) ? '' : value))),
  }),
})

const isPicture = (value: unknown) => typeof value === 'string' && value.startsWith('data:image/')
