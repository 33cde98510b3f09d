/** How wide a picture in a data URL is for its height; nothing for one that doesn't say. */
export function pictureRatio(source: string) {
  const [, type, content = ''] = /^data:image\/(png|jpeg|svg\+xml);base64,(.*)$/s.exec(source) ?? []
  if (!type) return undefined
  const bytes = Uint8Array.from(atob(content), letter => letter.charCodeAt(0))
  const size = type === 'png' ? pngSize(bytes) : type === 'jpeg' ? jpegSize(bytes) : svgSize(bytes)
  return size?.[0] && size[1] ? size[0] / size[1] : undefined
}

type Size = [width: number, height: number]

const pair = (bytes: Uint8Array, at: number) => ((bytes[at] ?? 0) << 8) | (bytes[at + 1] ?? 0)

const pngSize = (bytes: Uint8Array): Size => [pair(bytes, 18), pair(bytes, 22)]

/** It stands in the frame's segment, behind others that each say how long they are. */
function jpegSize(bytes: Uint8Array): Size | undefined {
  for (let at = 2; at < bytes.length; at += 2 + pair(bytes, at + 2)) {
    const kind = bytes[at + 1] ?? 0
    const isFrame = kind >= 0xc0 && kind <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(kind)
    if (isFrame) return [pair(bytes, at + 7), pair(bytes, at + 5)]
  }
  return undefined
}

function svgSize(bytes: Uint8Array): Size | undefined {
  const [head = ''] = /<svg[^>]*>/.exec(new TextDecoder().decode(bytes)) ?? []
  const [, , width, height] =
    /\sviewBox=["']([\d.+-]+)[\s,]+[\d.+-]+[\s,]+([\d.]+)[\s,]+([\d.]+)/.exec(head) ?? []
  if (width && height) return [Number(width), Number(height)]
  const length = (name: string) => Number(new RegExp(`\\s${name}=["']([\\d.]+)`).exec(head)?.[1])
  return [length('width'), length('height')]
}
