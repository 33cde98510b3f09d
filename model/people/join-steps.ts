/** What somebody who is joining goes through; where a contract was sent to them, that is the last step. */
export const joinSteps = (hasContract: boolean) => [
  {
    title: 'About you',
    sub: 'Your name and details as they are on your NID. Everything saves when you continue.',
  },
  { title: 'Contact and family', sub: 'Where you live, and who we call if something happens.' },
  { title: 'How you get paid', sub: 'A wallet or bank account in your own name.' },
  hasContract
    ? { title: 'Your contract', sub: 'Read your contract and sign it.' }
    : {
        title: 'Sign and send',
        sub: "Read what you're agreeing to, then sign with a code we email you.",
      },
]
