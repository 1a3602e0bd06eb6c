import type { PosterBoard } from './posterBoard'

interface Signature {
  name: string
  avatar: string
}

/** A poster of one large picture, with whose it is and a QR code of the link. */
export function picturePoster(picture: string, { name, avatar }: Signature, link: string): PosterBoard {
  const frame = { left: 32, top: 40, width: 606, height: 770, borderRadius: 16 }
  return {
    height: 1050,
    views: [
      { type: 'box', ...frame, color: '#f5f5f7' },
      { type: 'image', src: picture, ...frame },
      { type: 'image', src: avatar, left: 32, top: 850, width: 150, height: 150, borderRadius: 75 },
      {
        type: 'text',
        text: name,
        left: 192,
        top: 902,
        width: 286,
        height: 45,
        fontSize: 32,
        bold: true,
        textAlign: 'center',
      },
      { type: 'qrcode', text: link, left: 488, top: 850, width: 150, height: 150 },
    ],
  }
}
