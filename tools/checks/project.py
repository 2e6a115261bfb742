"""What the checks share: the project's files, and how a fault is told."""
import subprocess
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]


def files():
    """Every file that is tracked or about to be, by its path from the project's folder."""
    if not (ROOT / '.git').exists():  # a downloaded archive
        names = (path.relative_to(ROOT) for path in ROOT.rglob('*') if path.is_file())
        return sorted(str(name) for name in names if name.parts[0] != 'build' and '__pycache__' not in name.parts)
    listed = subprocess.run(['git', '-c', 'safe.directory=*', 'ls-files', '-coz', '--exclude-standard'],
                            cwd=ROOT, check=True, capture_output=True, text=True, encoding='utf-8').stdout
    return sorted({name for name in listed.split('\0') if (ROOT / name).is_file()})


def sources():
    return [path for path in files() if path.endswith(('.cpp', '.hpp'))]


def texts():
    """The text of each source by its path."""
    return {path: (ROOT / path).read_text(encoding='utf-8') for path in sources()}


def report(faults):
    """Ends the check: prints each fault, `path:line: what to change`."""
    faults = list(faults)
    print('\n'.join(faults) or 'Nothing to change.')
    sys.exit(bool(faults))
