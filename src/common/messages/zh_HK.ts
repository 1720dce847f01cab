import type { MessageTable } from './table'
import { withMore } from './with-more'
import base from './zh_HK.json'

export default withMore(base, import.meta.glob<MessageTable>('./more/*.zh_HK.json', { eager: true, import: 'default' }))
