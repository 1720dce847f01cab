import { walkOnPhone } from './phone'

walkOnPhone()
walkOnPhone('null for data')
