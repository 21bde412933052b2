// Squares drawn from records of floats, one for each record: what most effect layers are made of.
import type { GpuGuardSession } from "./gpuGuard";
import type { GuardedProgram } from "./guardLevels";

const CORNERS = [-1, -1, 1, -1, 1, 1, -1, -1, 1, 1, -1, 1];

/** A vertex array with corners, two numbers each, as attribute 0; it stays bound. */
export function cornerArray(gl: WebGL2RenderingContext, corners: readonly number[]): WebGLVertexArrayObject {
  const vao = gl.createVertexArray();
  if (!vao) throw new Error("VAO");
  gl.bindVertexArray(vao);
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array(corners), gl.STATIC_DRAW);
  gl.enableVertexAttribArray(0);
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0);
  return vao;
}

/** Keeps the records on the GPU. */
export interface InstanceSource {
  /** The buffer to draw from. */
  readonly current: WebGLBuffer;
  upload(records: Float32Array): void;
}

/** Attribute 0 is the corner, from (−1, −1) to (1, 1); the record follows from attribute 1 on, four floats each. */
export class InstancedSquares {
  private readonly gl: WebGL2RenderingContext;
  private readonly gpu: GpuGuardSession;
  private readonly program: GuardedProgram;
  private readonly variant: string;
  private readonly attributes: number;
  private readonly vao: WebGLVertexArrayObject;
  private readonly ring: InstanceSource;

  /** `program` and `variant` are the names under which the guard watches the draws. */
  constructor(
    gl: WebGL2RenderingContext,
    gpu: GpuGuardSession,
    program: GuardedProgram,
    attributes: number,
    ring: InstanceSource,
    variant = "",
  ) {
    this.gl = gl;
    this.gpu = gpu;
    this.program = program;
    this.variant = variant;
    this.attributes = attributes;
    this.ring = ring;
    this.vao = cornerArray(gl, CORNERS);
    for (let k = 1; k <= attributes; k++) {
      gl.enableVertexAttribArray(k);
      gl.vertexAttribDivisor(k, 1);
    }
    gl.bindVertexArray(null);
  }

  upload(records: Float32Array): void {
    this.ring.upload(records);
  }

  /** Adds `count` squares to the picture as light, beginning with record `first` of the last upload. */
  addLight(count: number, first = 0): void {
    this.draw(this.gl.ONE, count, first);
  }

  /** Lays `count` squares over the picture; their colour is multiplied by their alpha already. */
  cover(count: number): void {
    this.draw(this.gl.ONE_MINUS_SRC_ALPHA, count, 0);
  }

  private draw(behind: GLenum, count: number, first: number): void {
    const { gl, gpu, program, variant, attributes } = this;
    const stride = 16 * attributes;
    gl.bindVertexArray(this.vao);
    // Every upload moves on to another buffer of the ring.
    gl.bindBuffer(gl.ARRAY_BUFFER, this.ring.current);
    for (let k = 0; k < attributes; k++) {
      gl.vertexAttribPointer(k + 1, 4, gl.FLOAT, false, stride, first * stride + 16 * k);
    }
    gl.enable(gl.BLEND);
    gl.blendFunc(gl.ONE, behind);
    gpu.drawing(gl, program, variant);
    gl.drawArraysInstanced(gl.TRIANGLES, 0, 6, count);
    gpu.drew(gl, program, variant);
    gl.disable(gl.BLEND);
    gl.bindVertexArray(null);
  }
}
