import base from './en_US.json'

const more = import.meta.glob('./more/*.en_US.json', { eager: true, import: 'default' })

export default { ...base, ...Object.fromEntries(Object.entries(more).map(([path, texts]) => [path.split('/')[2].split('.')[0], texts])) }
