import titleKeys from 'virtual:page-titles'

/** Whether the app has a page, whatever its address goes on with. What leads to one that it lacks is left out: nobody likes a button that does nothing. */
export const hasPage = (path: string) => path.slice(1).split('?')[0] in titleKeys
