/*
 * Holds the state of the sign-in screen and makes its server calls, so a step such as WrittenStep
 * only renders what the hook returns. sendCode asks the server what an address leads to and keeps
 * the answer; checkCode picks the verify call by that answer's mode; goOn then hands a token to
 * done or, with only a ticket, moves to the written or company step. The answer also goes into
 * device storage, which lets a reloaded page resume at the code.
 */
import { useEffect, useRef, useState } from 'react'
import type {
  AuthConfig,
  ContinueAnswer,
  Proven,
  WelcomeInfo,
  WrittenDown,
} from '../../../model/shell/methods'
import { deviceStorage, readKept, tabStorage } from '../../core/device-storage'
import { RpcError, rpc } from '../../core/rpc'
import { CODE_WORKS, deviceKey, lastCompanyId, takeWelcomeToken } from '../../core/sign-in-storage'
import { withStepTransition } from '../../ui/step-transition'
import { useCountdown } from '../../ui/use-countdown'

type Step = 'hired' | 'email' | 'code' | 'joiner' | 'written' | 'company' | 'making'

const RESEND_AFTER = 30
/**
 * Stands until auth.config answers, and stays if that call fails, so signup is off unless the
 * server says otherwise.
 */
const CLOSED: AuthConfig = { signup: false, mode: 'closed', paused: false, mails: true }

/** The way in, step by step: an address, the code mailed to it, and for founders their company. */
export function useSignIn(done: (token: string) => void) {
  const [waiting] = useState(codeOnItsWay)
  // A code still on its way wins over a welcome: the welcome token is then not taken at all.
  const [greeted] = useState(() => (waiting ? '' : takeWelcomeToken()))
  const [welcome, setWelcome] = useState<WelcomeInfo>()
  const [step, showStep] = useState<Step>(waiting ? 'code' : greeted ? 'hired' : 'email')
  const [email, setEmail] = useState(() => deviceStorage.get('vkx.email'))
  const [code, setCode] = useState('')
  const [ticket, setTicket] = useState('')
  const [written, setWritten] = useState<WrittenDown[]>([])
  const [answer, setAnswer] = useState<ContinueAnswer>(waiting?.answer ?? { mode: 'signin' })
  const [error, setError] = useState('')
  const [busy, setBusy] = useState(false)
  const [config, setConfig] = useState(CLOSED)
  const codeBox = useRef<HTMLInputElement>(null)
  const resend = useCountdown()
  const address = email.trim()
  const setStep = (next: Step) => next !== step && withStepTransition(() => showStep(next))

  useEffect(() => {
    rpc('auth.config').then(setConfig, () => {})
  }, [])

  useEffect(() => {
    if (!greeted) return
    // Moves only somebody still on the hired step, so a late answer cannot pull back a person who
    // has gone on.
    const leave = () => showStep(now => (now === 'hired' ? 'email' : now))
    rpc('auth.welcome', greeted).then(info => (info.first ? setWelcome(info) : leave()), leave)
  }, [greeted])

  /** `founds` for somebody who was invited, and wants a company of their own. */
  async function sendCode(founds = step === 'code' && answer.mode === 'signup') {
    setBusy(true)
    setError('')
    tabStorage.set('vkx.welcome', '')
    try {
      const next = await rpc('auth.continue', address, founds || undefined, deviceKey())
      deviceStorage.set('vkx.email', address)
      setAnswer(next)
      // These two modes have no code to type, so none is kept for a reload; finally still clears
      // busy.
      if (next.mode === 'waiting' || next.mode === 'invite') return void setStep('joiner')
      deviceStorage.set('vkx.code', JSON.stringify({ answer: next, at: Date.now() } satisfies CodeOnItsWay))
      resend.start(RESEND_AFTER)
      setCode('')
      setStep('code')
      focusCode()
    } catch (failure) {
      setError(messageOf(failure, 'Could not send the code.'))
    } finally {
      setBusy(false)
    }
  }

  async function checkCode(given = code) {
    // Busy stops a second check while one runs, such as a submit right after the sixth character
    // started its own.
    if (given.length < 6 || busy) return
    setBusy(true)
    setError('')
    try {
      if (answer.mode === 'portal') {
        const { token, next = '/me' } = await rpc('cand.auth.verify', address, given, '', '', deviceKey())
        deviceStorage.set('vkx.code', '')
        deviceStorage.set('vkx.c', token)
        deviceStorage.set('vkx.cemail', address)
        location.assign(next)
      } else if (answer.mode === 'signup') {
        goOn(await rpc('auth.signup.verify', address, given, answer.asked, deviceKey()))
      } else {
        goOn(await rpc('auth.verify', address, given, lastCompanyId(), answer.asked, deviceKey()))
      }
    } catch (failure) {
      setError(messageOf(failure, 'That code did not work.'))
      // Cleared here only after a failure: on success the portal branch leaves the page, and goOn
      // decides for the others.
      setBusy(false)
      setCode('')
      focusCode()
    }
  }

  function goOn({ token, ticket = '', written = [] }: Proven) {
    deviceStorage.set('vkx.code', '')
    if (token) return done(token)
    setTicket(ticket)
    setWritten(written)
    setStep(written.length ? 'written' : 'company')
    setBusy(false)
  }

  async function enterWhereWritten(company: string) {
    setBusy(true)
    setError('')
    try {
      done((await rpc('auth.signup.enter', ticket, company)).token)
    } catch (failure) {
      setError(messageOf(failure, "Couldn't sign you in."))
      setBusy(false)
    }
  }

  function typeCode(next: string) {
    setCode(next)
    setError('')
    // The new value is passed along because setCode does not change code before the next render.
    if (next.length === 6) void checkCode(next)
  }

  function backToEmail(failure = '') {
    // Without this, a reload within CODE_WORKS would land on the code step again.
    deviceStorage.set('vkx.code', '')
    setStep('email')
    setCode('')
    setTicket('')
    setError(failure)
  }

  // The short wait gives the code step time to render its box; if there is none, nothing happens.
  const focusCode = () => setTimeout(() => codeBox.current?.focus(), 60)

  return {
    step,
    setStep,
    welcome,
    email,
    setEmail,
    address,
    code,
    typeCode,
    codeBox,
    ticket,
    written,
    enterWhereWritten,
    answer,
    error,
    busy,
    config,
    resendIn: resend.left,
    sendCode,
    // The wrapper keeps a click event from arriving as the code to check.
    checkCode: () => checkCode(),
    backToEmail,
  }
}

interface CodeOnItsWay {
  answer: ContinueAnswer
  at: number
}

/** A phone may drop the page while one reads the mail: the screen comes back to where its code is typed. */
function codeOnItsWay() {
  const kept = readKept<CodeOnItsWay>('vkx.code')
  return kept && Date.now() - kept.at < CODE_WORKS ? kept : undefined
}

export type SignIn = ReturnType<typeof useSignIn>

/**
 * An RpcError with a message is shown in its own words; anything else falls back to the given
 * sentence.
 */
const messageOf = (failure: unknown, otherwise: string) =>
  failure instanceof RpcError && failure.message ? failure.message : otherwise
