/*
 * Describes the social area to the kernel in one object that ties together methods, record kinds,
 * jobs and hooks written elsewhere.
 */
import { IN_SOCIAL } from '../../model/social/rights'
import type { Module } from '../kernel/module'
import { Accounts, Links } from './accounts/account-records'
import { renewToken } from './accounts/fresh-token'
import { BACK, comeBack } from './accounts/sign-in'
import { leaveNetworks, withdrawTokens } from './accounts/withdraw'
import { Campaigns } from './campaigns'
import { methods } from './methods'
import { dropPicture, Pictures } from './posts/pictures'
import { Posts, Sends } from './posts/posts'
import { forgetPictures } from './publishing/how-it-went'
import { publish } from './publishing/publish'
import { sendPost, sendWaiting } from './publishing/send-post'
import { samplePosts } from './sample'
import { skills } from './skills'

/**
 * `BACK` is also what sign-in builds its return address from, so the two can't drift apart.
 * `leaves` works in two steps: `leaveNetworks` unseals the tokens with one call, and the function
 * it returns seals them anew with another and queues their withdrawal.
 */
export const social: Module = {
  name: 'social',
  methods,
  skills,
  sample: [samplePosts],
  kinds: [Posts, Sends, Pictures, Campaigns, Links, Accounts],
  jobs: [publish, sendPost, forgetPictures, dropPicture, renewToken, withdrawTokens],
  leaves: leaveNetworks,
  comesBack: { [BACK]: comeBack },
  on: { 'social.renewed': sendWaiting },
  notifies: {
    due: {
      'social.reddit': { label: 'A post for Reddit waits for you', may: IN_SOCIAL },
      'social.failed': { label: 'A post of yours didn’t go out', may: IN_SOCIAL },
    },
  },
}
