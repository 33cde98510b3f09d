import type { Proven } from '../../model/shell/methods'
import type { TestCompany } from '../testing'

export const FOUNDING = {
  name: 'Karim Uddin',
  title: 'Owner',
  company: 'Karim Textiles',
  size: '1-10',
  heard: '',
  agreed: true,
} as const

export type WayIn = ReturnType<typeof wayInto>

/** Goes through the sign-in as one device does, which alone can use the codes it asked for. */
export function wayInto(company: TestCompany, device?: string) {
  const nobody = company.with({})
  const way = {
    async codeFor(email: string) {
      const { asked } = await nobody.rpc('auth.continue', email, undefined, device)
      return { code: /Subject: (\d{6})/.exec(company.lastMail(email))?.[1] ?? '', asked }
    },
    async signIn(email: string, lastCompany = '') {
      const { code, asked } = await way.codeFor(email)
      return company.with({
        t: await way.enter(await nobody.rpc('auth.verify', email, code, lastCompany, asked, device)),
      })
    },
    /** Where a company only wrote their address down, they say that they are meant. */
    async enter({ token, ticket = '', written = [] }: Proven) {
      if (token) return token
      return (await nobody.rpc('auth.signup.enter', ticket, written[0]?.id ?? '')).token
    },
    async proveAddress(email: string) {
      const { code, asked } = await way.codeFor(email)
      return nobody.rpc('auth.signup.verify', email, code, asked, device)
    },
    /** Somebody with a company of their own. */
    async found(email: string, details: object = {}) {
      const { ticket = '' } = await way.proveAddress(email)
      const { token } = await nobody.rpc('auth.signup.finish', ticket, { ...FOUNDING, ...details })
      return company.with({ t: token })
    },
  }
  return way
}
