import { type Row, Table } from '../store'
import { editions, styles, tabs } from './app'
import { assistants, buyers, owners } from './people'
import { shops } from './shops'

const tableOf = <T extends Row>(rows: T[]) => new Table(structuredClone(rows))

/** All records of the mall: every run and every test begins with its own copy of the same story. */
export const seedStore = () => ({
  tabs: tableOf(tabs),
  styles: tableOf(styles),
  editions: tableOf(editions),
  shops: tableOf(shops),
  buyers: tableOf(buyers),
  owners: tableOf(owners),
  assistants: tableOf(assistants),
})
