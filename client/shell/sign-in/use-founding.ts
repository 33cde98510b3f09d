import { useState } from 'react'
import type { Founding } from '../../../model/shell/methods'
import { deviceStorage } from '../../core/device-storage'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { SIGNUP_MIN_WAIT_MS } from '../../core/sign-in-form'
import type { SignIn } from './use-sign-in'

/** Makes a new company, in no less time than it takes to read what it gets, and opens it for its founder. */
export function useFounding({ ticket, setStep, backToEmail }: SignIn, open: (token: string) => void) {
  const [company, setCompany] = useState('')
  const [made, setMade] = useState(false)

  async function found(details: Founding) {
    const begun = Date.now()
    setCompany(details.company)
    setMade(false)
    setStep('making')
    try {
      const { token } = await rpc('auth.signup.finish', ticket, details)
      deviceStorage.set('vkx.new', '1')
      setMade(true)
      await new Promise(resolve => setTimeout(resolve, begun + SIGNUP_MIN_WAIT_MS - Date.now()))
      open(token)
    } catch (error) {
      backToEmail(errorOr(error, "We couldn't create your company."))
    }
  }
  return { company, made, found }
}
