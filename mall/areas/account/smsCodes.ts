/*
 * Sends codes to mobile numbers and checks them. The ID that send returns has to come back to use,
 * together with the same number and the code.
 */
import { mobileFault } from '../../../src/features/account/checks'
import { perMall } from '../../mall'
import { Refusal } from '../../replies'
import { Table } from '../../store'

const lifetime = 5 * 60 * 1000

/** The code is always the same here, but everything else holds: its number, its five minutes, its one use. */
const code = '123456'

class SmsCodes {
  private sent: Table<{ ID: number; mobile: string; expires: number }>

  constructor(
    private say: (line: string) => void,
    private now: () => number,
  ) {
    this.sent = new Table(now)
  }

  send(mobile: string) {
    const fault = mobileFault(mobile)
    if (fault) throw new Refusal(fault)
    this.say(`短信 ${mobile}：【远帆网】验证码 ${code}，5分钟内有效`)
    return this.sent.create({ mobile, expires: this.now() + lifetime }).ID
  }

  use(id: unknown, mobile: string, typed: string) {
    const message = this.sent.find(id)
    if (!message || message.mobile !== mobile || typed !== code) throw new Refusal('验证码错误')
    // The row goes before its time is checked, so a code that comes too late is used up too. At
    // exactly five minutes it still passes.
    this.sent.delete(id)
    if (message.expires < this.now()) throw new Refusal('验证码已过期')
  }
}

export const smsCodesOf = perMall(({ say, now }) => new SmsCodes(say, now))
