import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { CandidateMe } from '../../../model/careers/candidate'
import { deviceStorage } from '../../core/device-storage'
import { isUnanswered } from '../../core/rpc'
import { CODE_WORKS, deviceKey } from '../../core/sign-in-storage'
import { useCountdown } from '../../ui/use-countdown'
import { candApi, siteErrorText } from '../cand-api'
import { candToken } from '../cand-token'

const LAST_EMAIL = 'vkx.cemail'
const CODE_SENT = 'vkx.ccode'
const CODE_LENGTH = 6
const RESEND_AFTER = 30

interface SignIn {
  /** on screen */
  open: boolean
  /** signed in, with a name and a number */
  onDone(me: CandidateMe): void
}

/** An address, the code that was mailed there, and, the first time, who it is. */
export function useSignInSteps({ open, onDone }: SignIn) {
  const [step, setStep] = useState<'email' | 'code' | 'profile'>(isCodeOnItsWay() ? 'code' : 'email')
  const [email, setEmail] = useState(() => deviceStorage.get(LAST_EMAIL))
  const [code, setCode] = useState('')
  const [name, setName] = useState('')
  const [phone, setPhone] = useState('')
  const [error, setError] = useState('')
  const [busy, setBusy] = useState(false)
  const { left: resendIn, start: waitToResend } = useCountdown()
  const codeField = useRef<HTMLInputElement>(null)
  const usedCode = useRef('')
  const address = email.trim()

  const enter = (me: CandidateMe) => {
    const { name, phone } = me.candidate
    if (name && phone) return onDone(me)
    setName(name)
    setPhone(phone)
    setStep('profile')
  }
  const enterKnown = useEffectEvent(enter)
  useEffect(() => {
    if (!open || !candToken.get()) return
    let isOpen = true
    candApi.me().then(
      me => isOpen && enterKnown(me),
      error => {
        // a line that dropped says nothing about who they are
        if (!isUnanswered(error)) candToken.set('')
      },
    )
    return () => {
      isOpen = false
    }
  }, [open])

  return {
    ...{ step, email, address, code, name, phone, error, busy, resendIn, codeField },
    ...{ setEmail, setName, setPhone },
    canVerify: code.length === CODE_LENGTH,
    canSave: name.trim().length >= 2 && phone.trim().length >= 8,
    sendCode: () =>
      run(async () => {
        await candApi.start(address, '', '', deviceKey())
        deviceStorage.set(LAST_EMAIL, address)
        deviceStorage.set(CODE_SENT, String(Date.now()))
        setCode('')
        setStep('code')
        waitToResend(RESEND_AFTER)
        focusCode()
      }),
    changeEmail() {
      deviceStorage.set(CODE_SENT, '')
      setError('')
      setStep('email')
    },
    typeCode(typed: string) {
      setError('')
      setCode(typed)
      if (typed.length === CODE_LENGTH) void verify(typed)
    },
    verify: () => verify(code),
    saveProfile: () => run(async () => onDone(await candApi.profile(name.trim(), phone.trim()))),
  }

  function verify(code: string) {
    return run(
      async () => {
        // each works once: where only what came after it failed, that is tried again
        if (usedCode.current !== code) {
          const { token } = await candApi.verify(address, code, '', '', deviceKey())
          candToken.set(token)
          deviceStorage.set(CODE_SENT, '')
          usedCode.current = code
        }
        enter(await candApi.me())
      },
      error => {
        // a line that dropped says nothing about the code
        if (!isUnanswered(error)) setCode('')
        focusCode()
      },
    )
  }

  async function run(work: () => Promise<void>, failed?: (error: unknown) => void) {
    setError('')
    setBusy(true)
    try {
      await work()
    } catch (error) {
      setError(siteErrorText(error))
      failed?.(error)
    } finally {
      setBusy(false)
    }
  }

  /** Once it is there, and can be typed in again. */
  function focusCode() {
    setTimeout(() => codeField.current?.focus(), 60)
  }
}

/** A phone may drop the page while one reads the mail: it comes back to where its code is typed. */
const isCodeOnItsWay = () => Date.now() - Number(deviceStorage.get(CODE_SENT)) < CODE_WORKS

export type SignInSteps = ReturnType<typeof useSignInSteps>
