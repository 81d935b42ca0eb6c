import { expect, test } from "vitest";
import { splitCommandsDetailed } from "./shellSegments";

test.each([
  ["", []],
  ["cd app && make test", ["cd app", "make test"]],
  ["echo 'a;b' | grep a; ls", ["echo 'a;b'", "grep a", "ls"]],
  ["echo $(date; whoami) && ls", ["echo $(date; whoami)", "ls"]],
  ["make 2>&1 | tee log", ["make 2>&1", "tee log"]],
  ["a &> out & b", ["a &> out", "b"]],
  ["cat <<EOF > x.txt\nhello; world\nEOF\nls -la", ["cat   > x.txt", "ls -la"]],
  ["cat <<-'END'\n\ta && b\n\t\tEND\nls", ["cat", "ls"]],
  ["cat <<A <<B\n1\nA\n2\nB\nls", ["cat", "ls"]],
  ["cat <<EOF\nnever; ended", ["cat"]],
  ["git log --oneline # show; log\nls", ["git log --oneline", "ls"]],
  ["echo $#; ls", ["echo $#", "ls"]],
  ["echo 'x' \\\n  && ls", ["echo 'x'", "ls"]],
  ["echo a;;b", ["echo a", "b"]],
  ["x|&y", ["x", "y"]],
  ["cat <<< 'hi'; ls", ["cat <<< 'hi'", "ls"]],
  ['echo "a\\"; b"; ls', ['echo "a\\"; b"', "ls"]],
])("splits %j", (text, segments) => {
  expect(splitCommandsDetailed(text)).toEqual({ segments, unclosed: false });
});

test.each(['echo "open; ls', "echo 'open; ls", "echo $(date; ls"])(
  "tells that %j ends too early",
  (text) => {
    expect(splitCommandsDetailed(text)).toEqual({ segments: [text], unclosed: true });
  },
);
