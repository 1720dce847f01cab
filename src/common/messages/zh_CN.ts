import type { MessageTable } from './table'
import { withMore } from './with-more'
import base from './zh_CN.json'

export default withMore(base, import.meta.glob<MessageTable>('./more/*.zh_CN.json', { eager: true, import: 'default' }))
