/*
 * Draws the demo town on a canvas for a given centre and scale. The shapes are worked out once,
 * when the module loads, as paths in metres that have gone through bend. drawTown then shifts and
 * scales them for each copy of the town that reaches into the picture. It paints from the ground
 * up: land, parks, water, houses, streets and finally names, where places claim their room before
 * streets do.
 */
import type { Spot } from '../ground'
import type { Area } from '../town'
import { bend, period } from '../ground'
import { avenues, kinds, lakes, parks, places, river, roads } from '../town'

interface View {
  /** The spot in the middle of the map. */
  centre: Spot
  /** Pixels for one metre. */
  scale: number
  width: number
  height: number
}

const colours = {
  land: '#f5f3ee',
  building: '#e9e5dd',
  park: '#d3ebcd',
  water: '#b5ddf4',
  street: '#ffffff',
  mainStreet: '#ffe7a8',
  edge: '#e3ded4',
  mainEdge: '#f3cd78',
  text: '#4d5563',
  streetText: '#8b8575',
}

const half = period / 2
const isMain = (width: number) => width > 20

/** A straight line of the plan, as it was built. */
function line(from: Spot, to: Spot, steps = 48): Spot[] {
  // bend moves single points, so a line has to be cut into short steps to come out curved. There
  // is one point more than there are steps.
  return Array.from({ length: steps + 1 }, (_, i) => bend({
    x: from.x + (to.x - from.x) * i / steps,
    y: from.y + (to.y - from.y) * i / steps,
  }))
}

/**
 * Streets run one whole period, which is also the distance between two copies of the town.
 */
const across = (y: number) => line({ x: -half, y }, { x: half, y })
const along = (x: number) => line({ x, y: -half }, { x, y: half })

/**
 * Runs once around the area, each side starting where the last one ended.
 */
function corners({ left, top, right, bottom }: Area): Spot[] {
  return [
    ...line({ x: left, y: top }, { x: right, y: top }, 8),
    ...line({ x: right, y: top }, { x: right, y: bottom }, 24),
    ...line({ x: right, y: bottom }, { x: left, y: bottom }, 8),
    ...line({ x: left, y: bottom }, { x: left, y: top }, 24),
  ]
}

const streets = [
  ...avenues.map(({ name, width, at }) => ({ name, width, path: along(at), isUpright: true })),
  ...roads.map(({ name, width, at }) => ({ name, width, path: across(at), isUpright: false })),
].sort((one, other) => one.width - other.width)

/** Houses fill the blocks between the streets; parks and the river stay free of them. */
function buildHouses() {
  const houses: Spot[][] = []
  // x and y are the top left corner of a house, which extends right and down; hence the wider
  // margin on the left and top.
  const inside = ({ left, top, right, bottom }: Area, x: number, y: number) => x > left - 30 && x < right + 5 && y > top - 30 && y < bottom + 5
  const riverside: Area = { left: river.at - river.width / 2 - 30, right: river.at + river.width / 2, top: -half, bottom: half }
  // The fixed seed gives the same houses on each load. The products stay below 2 ** 53, so the
  // arithmetic is exact.
  let seed = 7
  const chance = () => (seed = seed * 16807 % 2147483647) / 2147483647
  // The borders of the plan close the outer blocks. Neighbouring entries bound a block, so avenues
  // and roads must be listed in rising order of at.
  const edges = (all: { at: number, width: number }[]) => [-half, ...all.map(({ at }) => at), half]
  const [columns, rows] = [edges(avenues), edges(roads)]
  for (let column = 1; column < columns.length; column++) {
    for (let row = 1; row < rows.length; row++) {
      // A house is less than 48 wide and 32 deep, so steps of 62 and 48 leave a gap between
      // neighbours.
      for (let x = columns[column - 1] + 24; x < columns[column] - 50; x += 62) {
        for (let y = rows[row - 1] + 24; y < rows[row] - 40; y += 48) {
          // Three numbers are drawn for each plot, even one that stays empty, so a changed park
          // does not alter the houses elsewhere. About 18 in 100 plots are yards.
          const [width, depth, isYard] = [26 + chance() * 22, 16 + chance() * 16, chance() < 0.18]
          if (!isYard && ![...parks, riverside].some(area => inside(area, x, y)))
            houses.push([{ x, y }, { x: x + width, y }, { x: x + width, y: y + depth }, { x, y: y + depth }].map(bend))
        }
      }
    }
  }
  return houses
}

const houses = buildHouses()
const water = along(river.at)
const parkShapes = parks.map(corners)
/**
 * Forty points make one full turn of an ellipse, and the last sine varies its height by up to 12
 * percent for an uneven shore.
 */
const lakeShapes = lakes.map(({ left, top, right, bottom }) => Array.from({ length: 40 }, (_, i) => bend({
  x: (left + right) / 2 + (right - left) / 2 * Math.cos(i / 20 * Math.PI),
  y: (top + bottom) / 2 + (bottom - top) / 2 * Math.sin(i / 20 * Math.PI) * (1 + 0.12 * Math.sin(i / 3)),
})))
/**
 * The bent x and y are spread last and replace those of the plan.
 */
const shownPlaces = places.map(place => ({ ...place, ...bend(place) }))

export function drawTown(canvas: CanvasRenderingContext2D, { centre, scale, width, height }: View) {
  const toScreen = ({ x, y }: Spot, copy: Spot): [number, number] => [
    (x + copy.x - centre.x) * scale + width / 2,
    (y + copy.y - centre.y) * scale + height / 2,
  ]

  function trace(path: Spot[], copy: Spot) {
    canvas.beginPath()
    path.forEach((spot, i) => canvas[i ? 'lineTo' : 'moveTo'](...toScreen(spot, copy)))
  }
  function fill(path: Spot[], colour: string, copy: Spot) {
    trace(path, copy)
    canvas.fillStyle = colour
    canvas.fill()
  }
  function stroke(path: Spot[], colour: string, lineWidth: number, copy: Spot) {
    trace(path, copy)
    canvas.strokeStyle = colour
    canvas.lineWidth = lineWidth
    canvas.stroke()
  }
  function write(text: string, x: number, y: number, colour: string) {
    canvas.strokeStyle = 'rgba(255, 255, 255, .92)'
    canvas.lineWidth = 3
    canvas.strokeText(text, x, y)
    canvas.fillStyle = colour
    canvas.fillText(text, x, y)
  }
  // The margin keeps things whose reference point lies just outside but which may still reach into
  // the picture.
  const isShown = (x: number, y: number, margin = 60) => x > -margin && x < width + margin && y > -margin && y < height + margin

  // Every copy of the town that reaches into the picture
  const copies: Spot[] = []
  // Half the picture, in metres, plus half a town, plus 100 metres to spare. With the centre at 0
  // and a spread of 1.3 periods, the loop takes the copies at -1, 0 and 1.
  const [spreadX, spreadY] = [width / 2 / scale + half + 100, height / 2 / scale + half + 100]
  for (let x = Math.ceil((centre.x - spreadX) / period); x * period <= centre.x + spreadX; x++) {
    for (let y = Math.ceil((centre.y - spreadY) / period); y * period <= centre.y + spreadY; y++)
      copies.push({ x: x * period, y: y * period })
  }

  canvas.fillStyle = colours.land
  canvas.fillRect(0, 0, width, height)
  canvas.lineCap = 'round'
  canvas.lineJoin = 'round'

  // Each layer is finished for all copies before the next begins, so the ground of one copy cannot
  // cover the streets or names of its neighbour.
  for (const copy of copies) {
    parkShapes.forEach(shape => fill(shape, colours.park, copy))
    lakeShapes.forEach(shape => fill(shape, colours.water, copy))
    stroke(water, colours.water, river.width * scale, copy)
  }
  // Houses show from a zoom of about 14.4; at 14 the scale is only 0.12.
  if (scale > 0.16) {
    for (const copy of copies)
      houses.filter(([corner]) => isShown(...toScreen(corner, copy))).forEach(house => fill(house, colours.building, copy))
  }
  // Streets keep a least width in pixels: a main street of 24 metres at a scale of 0.1 would be
  // 2.4 wide and is drawn 5 wide.
  const roadWidth = (width: number) => Math.max(width * scale, isMain(width) ? 5 : width > 12 ? 3.5 : 2)
  // The edges are wider strokes laid under all the surfaces. Drawn street by street instead, they
  // would cut across the crossings.
  for (const copy of copies)
    streets.forEach(({ width, path }) => stroke(path, isMain(width) ? colours.mainEdge : colours.edge, roadWidth(width) + 1.5, copy))
  for (const isWide of [false, true]) {
    for (const copy of copies)
      streets.filter(({ width }) => isMain(width) === isWide).forEach(({ width, path }) => stroke(path, isWide ? colours.mainStreet : colours.street, roadWidth(width), copy))
  }

  /** Names never lie on each other: the later one waits for a closer look. */
  const taken: { x: number, y: number, halfWidth: number, halfHeight: number }[] = []
  function claim(x: number, y: number, halfWidth: number, halfHeight: number) {
    // Two names collide only when they are too close in both directions. Room is taken only on
    // success, so a refused name blocks nobody.
    const isFree = isShown(x, y, halfWidth) && taken.every(other =>
      Math.abs(x - other.x) > halfWidth + other.halfWidth || Math.abs(y - other.y) > halfHeight + other.halfHeight)
    if (isFree)
      taken.push({ x, y, halfWidth, halfHeight })
    return isFree
  }

  canvas.textBaseline = 'middle'
  canvas.textAlign = 'left'
  canvas.font = '11px sans-serif'
  // Place names appear from a scale of 0.1, so at zoom 14 but not at 13.
  for (const copy of scale > 0.1 ? copies : []) {
    for (const place of shownPlaces) {
      const [x, y] = toScreen(place, copy)
      const length = place.title.length * 11 + 14
      // The claimed box starts 6 pixels left of the dot. A title of four characters has a length
      // of 58 and takes the room from x - 6 to x + 52.
      if (!claim(x + length / 2 - 6, y, length / 2, 8))
        continue
      canvas.beginPath()
      canvas.arc(x, y, 4, 0, 2 * Math.PI)
      canvas.fillStyle = kinds[place.kind]
      canvas.fill()
      canvas.lineWidth = 1.5
      canvas.strokeStyle = '#fff'
      canvas.stroke()
      write(place.title, x + 8, y, colours.text)
    }
  }

  canvas.textAlign = 'center'
  canvas.font = '10px sans-serif'
  for (const copy of copies) {
    // A name needs a street more than 2.2 pixels wide: one of 12 metres gets it above a scale of
    // about 0.18.
    for (const { name, path, isUpright } of streets.filter(({ width }) => width * scale > 2.2)) {
      const reach = name.length * 6
      // With 49 points in a path, the name is tried at points 3, 9 and so on up to 45. Stopping
      // before the last point leaves a next one to take the direction from.
      for (let i = 3; i < path.length - 1; i += 6) {
        const [x, y] = toScreen(path[i], copy)
        const [nextX, nextY] = toScreen(path[i + 1], copy)
        // The extra 40 along the street keeps repeats of a name apart.
        if (!(isUpright ? claim(x, y, 8, reach + 40) : claim(x, y, reach + 40, 8)))
          continue
        const angle = Math.atan2(nextY - y, nextX - x)
        canvas.save()
        canvas.translate(x, y)
        // An upright street runs downwards, a quarter turn from the horizontal. Taking that turn
        // off leaves only the slant, so the characters stand upright below each other, three of
        // them at -12, 0 and 12.
        canvas.rotate(isUpright ? angle - Math.PI / 2 : angle)
        if (isUpright)
          [...name].forEach((character, i) => write(character, 0, (i - (name.length - 1) / 2) * 12, colours.streetText))
        else
          write(name, 0, 0, colours.streetText)
        canvas.restore()
      }
    }
  }
}
