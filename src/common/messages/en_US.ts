import type { MessageTable } from './table'
import base from './en_US.json'
import { withMore } from './with-more'

export default withMore(base, import.meta.glob<MessageTable>('./more/*.en_US.json', { eager: true, import: 'default' }))
