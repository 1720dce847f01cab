import { walkOnPhone } from './phone'

walkOnPhone('null for data')
