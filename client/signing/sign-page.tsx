import type { PageProps } from '../core/client-module'
import { SignDetail } from './sign-detail'
import { SignList } from './sign-list'

/** The papers that people sign here, or one of them. */
export const SignPage = ({ params: { id } }: PageProps) =>
  id ? <SignDetail key={id} id={id} /> : <SignList />
