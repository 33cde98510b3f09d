// Says in place of the app why it doesn't open. However old a browser is, it can read this file.
;(function () {
  var TOO_OLD = [
    'This browser is too old for VexoKX. Update it, or open VexoKX in a new Chrome or Firefox.',
    'এই ব্রাউজারটি VexoKX-এর জন্য বেশি পুরোনো। এটি আপডেট করুন, অথবা নতুন Chrome বা Firefox-এ VexoKX খুলুন।',
  ]
  var OLD_IPHONE = [
    'VexoKX needs iOS 16.4 or later. Update in Settings › General › Software Update. If there is no update, use a newer phone or a computer.',
    'VexoKX চালাতে iOS 16.4 বা তার পরের সংস্করণ লাগে। Settings › General › Software Update থেকে আপডেট করুন। আপডেট না থাকলে নতুন ফোন বা কম্পিউটার ব্যবহার করুন।',
  ]
  var FAILED = [
    "VexoKX didn't open. Load this page again. If that doesn't help, update this browser or use another one.",
    'VexoKX খোলেনি। পেজটি আবার লোড করুন। তাতে কাজ না হলে ব্রাউজারটি আপডেট করুন বা অন্য ব্রাউজার ব্যবহার করুন।',
  ]

  if (!canRead()) tell(isIphone() ? OLD_IPHONE : TOO_OLD)
  else
    addEventListener('load', function () {
      setTimeout(tell, 5000, FAILED)
    })

  /** Safari reads such patterns since 16.4; the method came with the newest syntax that the app is written in. */
  function canRead() {
    try {
      return Boolean(new RegExp('(?<!a)b') && [].findLast)
    } catch (_) {
      return false
    }
  }

  /** An iPad may say that it is a Mac. */
  function isIphone() {
    var name = navigator.userAgent
    return /iP(hone|ad|od)/.test(name) || (/Macintosh/.test(name) && navigator.maxTouchPoints > 1)
  }

  function tell(texts) {
    // gone as soon as the app draws anything
    var first = document.querySelector('.first')
    if (!first) return
    for (var at = 0; at < texts.length; at++) {
      var line = document.createElement('p')
      line.lang = at ? 'bn' : 'en'
      line.setAttribute('role', 'alert')
      line.textContent = texts[at]
      first.appendChild(line)
    }
  }
})()
