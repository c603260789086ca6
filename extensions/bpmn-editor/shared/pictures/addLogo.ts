import { BPMNIO_IMG, LINK_STYLES } from 'bpmn-js/lib/util/PoweredByUtil';

const logo = { width: 53, height: 21 };
const margin = 10;

/** The kit's licence wants its logo on every picture that it draws: here in a strip of its own below the diagram. */
export function addLogo(svg: string): string {
  const [tag, ...numbers] = /<svg [^>]*?width="([\d.]+)" height="([\d.]+)" viewBox="(\S+) (\S+) [^"]*"/.exec(svg)!;
  const [diagramWidth, diagramHeight, x, y] = numbers.map(Number) as [number, number, number, number];
  const width = Math.max(diagramWidth, logo.width + 2 * margin);
  const height = diagramHeight + logo.height + margin;
  const place = `translate(${x + width - logo.width - margin} ${y + height - logo.height - margin})`;
  const link = `<a xlink:href="https://bpmn.io" transform="${place}" style="color: ${LINK_STYLES.color}">${BPMNIO_IMG}</a>`;
  return svg
    .replace(
      tag,
      `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="${width}" height="${height}" viewBox="${x} ${y} ${width} ${height}"`,
    )
    .replace(/<\/svg>\s*$/, `${link}</svg>`);
}
