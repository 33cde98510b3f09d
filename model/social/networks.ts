interface Network {
  label: string
  /** characters, as the network counts them */
  max: number
  pictures: number
  needsPicture?: true
  /** characters before it hides the rest behind "more" */
  fold: number
  /** width over height */
  ratio?: [least: number, most: number]
  mark: string
}

/** In the order of every list. Reddit lets no app post: people do, with what was prepared. */
export const SOCIAL_NETWORKS = {
  linkedin: { label: 'LinkedIn', max: 3000, pictures: 20, fold: 210, mark: 'in' },
  facebook: { label: 'Facebook', max: 60_000, pictures: 10, fold: 480, mark: 'f' },
  instagram: {
    ...{ label: 'Instagram', max: 2200, pictures: 10, needsPicture: true, fold: 125 },
    ...{ ratio: [0.8, 1.91], mark: 'ig' },
  },
  x: { label: 'X', max: 280, pictures: 4, fold: 280, mark: 'X' },
  pinterest: { label: 'Pinterest', max: 800, pictures: 5, needsPicture: true, fold: 100, mark: 'P' },
  reddit: { label: 'Reddit', max: 40_000, pictures: 0, fold: 400, mark: 'r/' },
} as const satisfies Record<string, Network>

export type SocialNetwork = keyof typeof SOCIAL_NETWORKS
/** Those with an account of their own to sign in to; Instagram comes with Facebook. */
export type SignInNetwork = 'linkedin' | 'facebook' | 'x' | 'pinterest'
/** Those that take posts from apps. */
export type PostedNetwork = Exclude<SocialNetwork, 'reddit'>

export const NETWORK_ORDER = Object.keys(SOCIAL_NETWORKS) as SocialNetwork[]
