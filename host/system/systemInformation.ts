import { cpu, diskLayout, dockerInfo, graphics, mem, osInfo } from 'systeminformation';
import type { SystemInformation } from '../../contract/system';

// Runs as a process of its own, since gathering all this takes a while and asks other programs.
const [os, processor, disks, memory, displays, docker] = await Promise.all([
  osInfo(),
  cpu(),
  diskLayout().catch(() => []),
  mem(),
  graphics().catch(() => null),
  dockerInfo().catch(() => null),
]);

const missing = 'NA';
const formatSize = (bytes?: number) => (bytes ? `${Math.round(bytes / 1024 ** 3)} GB` : missing);

const information: SystemInformation = {
  os: `${os.distro} (${os.release})`,
  cpu: `${processor.brand} (${processor.physicalCores} x ${processor.speed} GHz)`,
  storage: formatSize(disks[0]?.size), // a container has none
  memory: formatSize(memory.total),
  graphics: displays?.controllers.at(-1)?.model || missing,
  docker: docker?.serverVersion || missing,
};
process.send?.(information);
process.disconnect?.();
