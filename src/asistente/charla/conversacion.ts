import type { SolicitudDeNavegacion } from '../../reglas/configuracion/solicitudes.ts';
import type { Dicho } from '../../reglas/palabras/dicho.ts';
import type { Mesa } from '../../reglas/piezas/tipos.ts';
import { asistenteIA } from '../../state/ia/asistenteIA.ts';
import type { AccionIA, ConsultaIA, FalloIA, PeticionChat } from '../../state/ia/tipos.ts';
import { pedirNavegacion } from '../../state/navegacion/navegacion.ts';
import { LLEGANDO } from '../../state/tienda/valor.ts';
import { crearValorVivo } from '../../state/valorVivo.ts';
import type { ResultadoFlujo } from '../../ui/compartido/guiado/tipos.ts';
import type { ResultadoDespacho } from '../despachador/tipos.ts';
import { esSiBreve } from './esSiBreve.ts';
import { type Fase, faseDeConsulta } from './fases.datos.ts';
import { leerRespuesta, type RespuestaLeida } from './leerRespuesta.ts';
import { dichoReciente, type MensajeChat, mensajesParaEnviar, nuevoMensaje } from './mensajes.ts';
import { extraerTabla, type TablaChat, tituloTabla } from './tabla.ts';

const MAX_ORDENES_EXTRA = 3;
const ARMANDO_MS = 900;

/** Lo que la conversación necesita de la tienda, siempre como esté en ese momento. */
export interface MediosDeConversacion {
  /** null mientras no lleguen las cifras de la tienda. */
  leerResumen(pregunta: string): Promise<object | null>;
  consultar(consulta: ConsultaIA): Promise<unknown>;
  /** La pregunta ya salió: lo que se pueda adelantar mientras se espera. */
  mientrasContesta(pregunta: string): void;
  /** Aquí se entrega cada herramienta que el modelo pide. */
  despachar(accion: AccionIA, dicho: Dicho): ResultadoDespacho;
  longitud(): PeticionChat['longitud'];
  anotarUso(costo: unknown): void;
}

export interface EstadoDeConversacion {
  mensajes: readonly MensajeChat[];
  /** Hay una pregunta sin contestar. */
  ocupado: boolean;
  fase: Fase | null;
  /** Junto al chat se ve una tabla o una mesa, nunca las dos. */
  tablaAbierta: { tabla: TablaChat; titulo: string } | null;
  mesaAbierta: Mesa | null;
}

const AL_EMPEZAR: EstadoDeConversacion = {
  mensajes: [],
  ocupado: false,
  fase: null,
  tablaAbierta: null,
  mesaAbierta: null,
};

export type Conversacion = ReturnType<typeof crearConversacion>;

/** Una pregunta a la vez. No escribe en la tienda: lo que se pide hacer se abre para que la persona lo autorice. */
export function crearConversacion(medios: MediosDeConversacion) {
  const estado = crearValorVivo<EstadoDeConversacion>(() => AL_EMPEZAR);
  const poner = (cambios: Partial<EstadoDeConversacion>) => estado.poner({ ...estado.ahora(), ...cambios });
  const decir = (...datos: Parameters<typeof nuevoMensaje>) =>
    poner({ mensajes: [...estado.ahora().mensajes, nuevoMensaje(...datos)] });

  let terminada = false;
  /** La pregunta que se contesta si la persona dice que sí. */
  let porConfirmar: string | null = null;
  let externoAutorizado = false;
  let cola: readonly AccionIA[] = [];
  let dicho: Dicho = dichoReciente([]);

  const fallo = (error?: string) => decir('asistente', error || 'No pude contestar.', { fallo: true });

  /** Lo que estaba junto al chat taparía a donde se va. */
  function irA(destino: SolicitudDeNavegacion): void {
    poner({ tablaAbierta: null, mesaAbierta: null });
    pedirNavegacion(destino);
  }

  /** Contesta si se abrió una tarea: lo que sigue espera a que termine. */
  function hacer(accion: AccionIA): boolean {
    const { ok, mensaje, destino, motivo } = medios.despachar(accion, dicho);
    if (ok && destino) irA(destino);
    decir('asistente', mensaje, { destino, accion: accion.herramienta, delSistema: true, aplicado: ok });
    return motivo === 'guiado' || motivo === 'confirmar';
  }

  function avanzarCola(): boolean {
    while (!terminada) {
      const [siguiente, ...demas] = cola;
      if (!siguiente) break;
      cola = demas;
      if (hacer(siguiente)) return true;
    }
    return false;
  }

  function mostrar({ texto, mesa }: RespuestaLeida): void {
    if (mesa) {
      poner({ mesaAbierta: { ...mesa, id: String(Date.now()) }, tablaAbierta: null });
      if (texto.trim()) decir('asistente', texto.trim());
      else decir('asistente', `Te lo dejé a la izquierda: ${mesa.titulo}.`, { delSistema: true });
      return;
    }
    const { texto: loDemas, tabla } = extraerTabla(texto);
    if (tabla) poner({ tablaAbierta: { tabla, titulo: tituloTabla(tabla) }, mesaAbierta: null });
    if (loDemas) decir('asistente', loDemas);
    else if (!tabla) fallo();
  }

  function avisarQueSeArma(): void {
    poner({ fase: 'armando' });
    setTimeout(() => estado.ahora().fase === 'armando' && poner({ fase: null }), ARMANDO_MS);
  }

  /** Pregunta con la tienda de este momento. Lo que costó se anota aunque ya no haya quien lea la respuesta. */
  async function pedir(
    mensajes: readonly MensajeChat[],
    consultaResuelta: PeticionChat['consultaResuelta'],
  ): Promise<RespuestaLeida | FalloIA | null> {
    const pregunta = mensajes.at(-1)?.texto ?? '';
    const resumen = await medios.leerResumen(pregunta);
    if (terminada) return null;
    if (!resumen) return { ok: false, codigo: 'llegando', error: LLEGANDO };
    const contestando = asistenteIA.chatear({
      mensajes: mensajesParaEnviar(mensajes),
      resumen,
      longitud: medios.longitud(),
      externoAutorizado,
      consultaResuelta,
    });
    medios.mientrasContesta(pregunta);
    const respuesta = await contestando;
    if (respuesta.ok) medios.anotarUso(respuesta.costo);
    if (terminada) return null;
    return respuesta.ok ? leerRespuesta(respuesta) : respuesta;
  }

  async function preguntar(escrito: string): Promise<void> {
    const esperaba = porConfirmar;
    porConfirmar = null;
    cola = [];
    const dijoQueSi = esperaba !== null && esSiBreve(escrito);
    if (dijoQueSi) externoAutorizado = true;
    const pregunta = dijoQueSi ? esperaba : escrito;

    decir('usuario', escrito);
    const { mensajes } = estado.ahora();
    // Un "sí" se ve como se escribió, pero lo que se manda es la pregunta que esperaba.
    const porMandar = dijoQueSi ? [...mensajes.slice(0, -1), nuevoMensaje('usuario', pregunta)] : mensajes;

    let respuesta = await pedir(porMandar, null);
    if (respuesta?.ok && respuesta.consulta) {
      const { consulta } = respuesta;
      poner({ fase: faseDeConsulta(consulta.nombre) });
      const resultado = await medios.consultar(consulta);
      respuesta = await pedir(porMandar, { ...consulta, resultado });
    }
    if (!respuesta) return;
    poner({ fase: null });
    if (!respuesta.ok) {
      fallo(respuesta.error);
      return;
    }
    if (respuesta.esperaUnSi) porConfirmar = pregunta;
    if (!respuesta.accion) {
      if (respuesta.mesa) avisarQueSeArma();
      mostrar(respuesta);
      return;
    }
    if (respuesta.mesa) mostrar(respuesta);
    dicho = dichoReciente(mensajes);
    cola = respuesta.ordenesExtra.slice(0, MAX_ORDENES_EXTRA);
    if (!hacer(respuesta.accion)) avanzarCola();
  }

  return {
    estado,
    async enviarTexto(texto: string): Promise<void> {
      const escrito = texto.trim();
      if (!escrito || estado.ahora().ocupado) return;
      poner({ ocupado: true, fase: 'pensando' });
      try {
        await preguntar(escrito);
      } catch (error) {
        console.error('[asistente] falló la pregunta', error);
        if (!terminada) {
          poner({ fase: null });
          fallo();
        }
      } finally {
        poner({ ocupado: false });
      }
    },
    /** Lo que sigue de lo pedido, cuando una tarea terminó. Contesta si abrió otra. */
    avanzarCola,
    irA,
    /** Cómo terminó una tarea. */
    anotarResultado({ ok, mensaje, destino }: Pick<ResultadoFlujo, 'ok' | 'mensaje' | 'destino'>): void {
      if (mensaje)
        decir('asistente', mensaje, { destino: ok ? destino : null, delSistema: true, aplicado: ok });
    },
    limpiarConversacion(): void {
      porConfirmar = null;
      externoAutorizado = false;
      cola = [];
      poner({ mensajes: [], tablaAbierta: null, mesaAbierta: null });
    },
    cerrarTabla: () => poner({ tablaAbierta: null }),
    cerrarMesa: () => poner({ mesaAbierta: null }),
    /** Quien preguntó ya salió: lo que llegue después no abre nada ni lleva a ningún lado. */
    terminar(): void {
      terminada = true;
      cola = [];
    },
  };
}
