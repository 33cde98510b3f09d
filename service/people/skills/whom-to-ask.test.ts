import { expect, test } from 'vitest'
import { whomToAsk } from './whom-to-ask-skill'

const HURT = [
  ...['I cut my hand', 'needle went through my finger', 'her finger got caught in the machine'],
  ...['amar haat keteche machine e, ki korbo', 'machine e haat kete geche', 'angul venge gese'],
  ...['ekjon operator er haat e sui dhukse', 'sui angul e dhuke geche', 'machine e hat atke geche'],
  ...['আঙুলে সুই ঢুকে গেছে', 'হাত পুড়ে গেছে', 'মেশিনে হাত কাটছে', 'রক্ত পড়ছে'],
  ...['accident hoise line 2 te', 'machine e current khaisi', 'siri theke pore gese', 'pa e betha paise'],
]
const NOBODY_HURT = [
  ...['beton ki hate dhukse', 'hate kaj atke ache', 'matha pichu koto taka kete rakhe', 'matha betha'],
  ...['সে কত পায়, কত কেটে রাখে', 'machine e sui dhukche na', 'sales pore geche', 'hat kata shirt er order'],
  ...['haat keteche, chuti lagbe', 'tell Nusrat that Sumi cut her hand'],
]

test('whoever writes that somebody is hurt is told to get help, and nobody else', () => {
  const isHurt = (text: string) => whomToAsk.hears?.(text.normalize('NFKC'))?.topic === 'emergency'
  expect(HURT.filter(text => !isHurt(text))).toEqual([])
  expect(NOBODY_HURT.filter(isHurt)).toEqual([])
})
